using Newtonsoft.Json;

namespace Editor.Viewport;

/// <summary>The limits and the inertia of a <see cref="CameraController"/>. A size is half the view's height.</summary>
sealed record CameraControllerSettings
{
    /// <summary>The distance per frame below which a released drag does not glide.</summary>
    public float PixelDragThreshold { get; init; } = 10;

    public float ZoomDecelerationRate { get; init; } = 0.01f;
    public float ZoomMinOrthographicSize { get; init; } = 3.84f;
    public float ZoomMaxOrthographicSize { get; init; } = 19.2f;

    // Paddings are the bands inside the limits in which movement is damped.
    public float ZoomMinPadding { get; init; } = 1;
    public float ZoomMaxPadding { get; init; } = 1;
    public float ScrollDecelerationRate { get; init; } = 0.01f;

    [JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 ScrollMinPadding { get; init; } = new(2);

    [JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 ScrollMaxPadding { get; init; } = new(2);

    /// <summary>Level units per second.</summary>
    public float AutoscrollSpeed { get; init; }

    /// <summary>The extra speed factor at evenly spaced depths into the edge zone.</summary>
    public IReadOnlyList<float> AutoscrollProgressiveCurve { get; init; } = [];

    /// <summary>Whether a released drag glides on.</summary>
    public bool SplineScroll { get; init; }
}

/// <summary>A movement of the camera.</summary>
sealed class ScrollEvent(string type, Vector2 worldPosition, Vector2 delta) : Event(type)
{
    public const string PERFORMED = "ScrollEvent.PERFORMED";
    public const string COMPLETED = "ScrollEvent.COMPLETED";

    public Vector2 WorldPosition => worldPosition;
    public Vector2 Delta => delta;
}
