namespace Core.UI;

/// <summary>The side of the target on which a tooltip appears. Automatic values pick the side with more room.</summary>
public enum TooltipPosition
{
    Auto,
    AutoHorizontal,
    AutoVertical,
    Above,
    Below,
    Left,
    Right,
}

/// <summary>Where and how a tooltip is shown.</summary>
/// <param name="Target">The element next to which the tooltip appears.</param>
public sealed record TooltipParameters(Element Target, TooltipPosition Position = TooltipPosition.AutoVertical)
{
    /// <summary>What the arrow points at, or <c>null</c> for no arrow.</summary>
    public Element? ArrowTarget { get; init; } = Target;

    /// <summary>An element within which the tooltip stays, if it fits.</summary>
    public Element? Boundary { get; init; }

    public float MaxWidth { get; init; } = 1200;

    /// <summary>Overrides the default padding around the content.</summary>
    public Padding? ContentPadding { get; init; }

    /// <summary>The lifetime in seconds of game time, or 0 for no limit.</summary>
    public float Timeout { get; init; } = 3;

    /// <summary>The owner completes this to close the tooltip.</summary>
    public Completion TimeoutCompletionSource { get; } = new();

    /// <summary>Whether a press elsewhere closes the tooltip.</summary>
    public bool RemoveOnInput { get; init; } = true;

    /// <summary>Whether opening a window closes the tooltip.</summary>
    public bool RemoveOnWindow { get; init; } = true;

    /// <summary>Whether the tooltip follows a moving target.</summary>
    public bool UpdatePosition { get; init; }

    public bool PlaySoundOnShow { get; init; } = true;

    public static implicit operator TooltipParameters(Element target) => new(target);
}
