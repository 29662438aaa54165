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

    /// <summary>Left of the target if the view is wider than high, and otherwise above it, without an arrow.</summary>
    AboveOrLeft,
}
