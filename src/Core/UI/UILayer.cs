namespace Core.UI;

/// <summary>The canvases of a scene, by which a model says where it wants to be shown.</summary>
public enum UILayer
{
    Gameplay = 3,
    UI = 5,

    /// <summary>Above ordinary windows: alerts, the time-out screen, rewards.</summary>
    Overlay = 10,
}

/// <summary>What is drawn and picked above what, whatever the tree says: values of <see cref="Element.Sorting"/>.</summary>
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
