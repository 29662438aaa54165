namespace Core.UI;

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
