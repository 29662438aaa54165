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

    /// <summary>Returns the sorting that applies to an object: its own, or that of the nearest parent with one.</summary>
    public static int Of(SceneObject? target)
    {
        for (var at = target; at != null; at = at.Parent)
            if (at.Get<Element>() is { Sorting: { } sorting })
                return sorting;
        return Default;
    }
}
