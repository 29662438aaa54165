namespace Core.UI;

/// <summary>On which side of its target a tooltip stands. The automatic ones take the side with more room.</summary>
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
/// <param name="Target">What it stands beside.</param>
public sealed record TooltipParameters(Element Target, TooltipPosition Position = TooltipPosition.AutoVertical)
{
    /// <summary>What its arrow points at; nothing for no arrow.</summary>
    public Element? ArrowTarget { get; init; } = Target;

    /// <summary>Stays within this, if that is large enough.</summary>
    public Element? Boundary { get; init; }

    public float MaxWidth { get; init; } = 1200;

    /// <summary>In place of the usual room around its content.</summary>
    public Padding? ContentPadding { get; init; }

    /// <summary>Seconds of game time; 0 to stay until something else closes it.</summary>
    public float Timeout { get; init; } = 3;

    /// <summary>Closes it, when its owner sets it.</summary>
    public Completion TimeoutCompletionSource { get; } = new();

    /// <summary>A press elsewhere closes it.</summary>
    public bool RemoveOnInput { get; init; } = true;

    /// <summary>A window that opens closes it.</summary>
    public bool RemoveOnWindow { get; init; } = true;

    /// <summary>Follows a target that moves.</summary>
    public bool UpdatePosition { get; init; }

    public bool PlaySoundOnShow { get; init; } = true;

    public static implicit operator TooltipParameters(Element target) => new(target);
}
