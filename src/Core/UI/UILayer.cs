namespace Core.UI;

/// <summary>The canvas of a scene on which a model is shown.</summary>
public enum UILayer
{
    /// <summary>Outside the layers, directly on the scene's pool.</summary>
    None = -1,
    Gameplay = 3,
    UI = 5,

    /// <summary>Above ordinary windows: alerts, the time-out screen, rewards.</summary>
    Overlay = 10,
}

/// <summary>Values for <see cref="Element.Sorting"/>, which overrides tree order for drawing and picking.</summary>
public static class UISortingLayer
{
    public const int Default = 0,
        Background = 10,
        Middleground = 20,
        Foreground = 30;
    public const int HUDUnderground = 40,
        HUD = 50,
        HUDForeground = 60;
    public const int UIUnderground = 70,
        UI = 80,
        UIForeground = 90,
        UIOverlay = 100;
}
