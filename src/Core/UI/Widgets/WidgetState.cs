namespace Core.UI;

/// <summary>How a widget appears while a window is open.</summary>
public enum WidgetState
{
    Hidden,

    /// <summary>Below the windows and interactive.</summary>
    BackgroundFull,
    BackgroundPart,

    /// <summary>Above the window's veil and interactive.</summary>
    ForegroundFull,

    /// <summary>Above the window's veil, but not interactive.</summary>
    ForegroundPart,
    Highlight,
}
