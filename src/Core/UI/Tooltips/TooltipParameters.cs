namespace Core.UI;

/// <summary>Where and how a tooltip is shown.</summary>
/// <param name="Target">The element or level object next to which the tooltip appears.</param>
public sealed record TooltipParameters(
    SceneObject Target,
    TooltipPosition Position = TooltipParameters.DEFAULT_RELATIVE_POSITION
)
{
    public const TooltipPosition DEFAULT_RELATIVE_POSITION = TooltipPosition.AutoVertical;
    public const float DEFAULT_MAX_WIDTH = 1200,
        DEFAULT_MAX_HEIGHT = 0,
        DEFAULT_TIMEOUT = 3;

    public TooltipParameters(Element target, TooltipPosition position = DEFAULT_RELATIVE_POSITION)
        : this(target.Object, position) { }

    /// <summary>What the arrow points at, or <c>null</c> for no arrow.</summary>
    public SceneObject? ArrowTarget { get; init; } = Target;

    /// <summary>An element within which the tooltip stays, if it fits.</summary>
    public Element? BoundaryRect { get; init; }

    /// <summary>A limit on the bubble's size in design units, or 0 for none.</summary>
    public float MaxWidth { get; init; } = DEFAULT_MAX_WIDTH;

    /// <inheritdoc cref="MaxWidth"/>
    public float MaxHeight { get; init; } = DEFAULT_MAX_HEIGHT;

    /// <summary>Overrides the default padding around the content.</summary>
    public Padding? ContentPadding { get; init; }

    /// <summary>The lifetime in seconds of game time, or 0 for no limit.</summary>
    public float Timeout { get; init; } = DEFAULT_TIMEOUT;

    /// <summary>The owner completes this to close the tooltip.</summary>
    public Completion TimeoutCompletionSource { get; init; } = new();

    /// <summary>Whether a press elsewhere closes the tooltip.</summary>
    public bool RemoveOnInput { get; init; } = true;

    /// <summary>Whether opening a window closes the tooltip.</summary>
    public bool RemoveOnWindow { get; init; } = true;

    /// <summary>Whether the tooltip follows a moving target.</summary>
    public bool UpdatePosition { get; init; }

    public bool PLaySoundOnShow { get; init; } = true;

    public static implicit operator TooltipParameters(Element target) => TooltipModel.BuildParameters(target.Object);

    public static implicit operator TooltipParameters(SceneObject target) => TooltipModel.BuildParameters(target);

    public TooltipParameters WithContentPadding(float value) => WithContentPadding(value, value);

    public TooltipParameters WithContentPadding(float horizontal, float vertical) =>
        WithContentPadding(horizontal, horizontal, vertical, vertical);

    public TooltipParameters WithContentPadding(float left, float right, float top, float bottom) =>
        this with
        {
            ContentPadding = new(left, top, right, bottom),
        };
}
