namespace Core.UI;

/// <summary>Holds the player's choice between the light and the dark theme.</summary>
public interface IUIThemeManager
{
    UIThemeType Theme { get; }
    bool IsDark { get; }
    void Toggle();

    /// <param name="forceNotify">Whether to raise the change event even if the theme stays the same.</param>
    void SetTheme(UIThemeType theme, bool forceNotify = false);
}
