namespace Core.UI;

/// <summary>The state names of views that are switched by theme.</summary>
public static class UIThemeState
{
    public const string Light = "Light",
        Dark = "Dark";
}
