using Engine.Graphics;
using Newtonsoft.Json;

namespace Core.UI;

public enum UIThemeType
{
    Light,
    Dark,
}

[JsonPolymorph]
public sealed class UIThemeProfile : ProfileRecord
{
    /// <summary>A <see cref="UIThemeType"/>. Unknown values mean light.</summary>
    [JsonProperty("Theme")]
    public int Theme
    {
        get;
        set => Set(ref field, value);
    }
}

/// <summary>The device's copy of the theme, which is known before the profile is loaded.</summary>
public static class UIThemeDeviceSetting
{
    public const string KEY = "UITheme";
}

/// <summary>Stores the theme in the profile and on the device, and applies it to the canvas.</summary>
public sealed class UIThemeManager(
    IProfileManager profiles,
    ISettings settings,
    EventDispatcher dispatcher,
    Canvas canvas
) : IUIThemeManager, IInitialize
{
    /// <summary>The device setting in which earlier builds kept the theme.</summary>
    const string FormerKey = "Theme.IsDark";

    public UIThemeType Theme =>
        ToTheme(profiles.IsActive ? profiles.Get<UIThemeProfile>().Theme : settings.GetInt(UIThemeDeviceSetting.KEY));

    public bool IsDark => Theme == UIThemeType.Dark;

    public void Initialize()
    {
        if (settings.Has(FormerKey))
            settings.Set(UIThemeDeviceSetting.KEY, settings.GetInt(FormerKey));
        Apply();
    }

    public void Toggle() => SetTheme(IsDark ? UIThemeType.Light : UIThemeType.Dark);

    public void SetTheme(UIThemeType theme, bool forceNotify = false)
    {
        var profile = profiles.Get<UIThemeProfile>();
        var isChanged = profile.Theme != (int)theme;
        profile.Theme = (int)theme;
        settings.Set(UIThemeDeviceSetting.KEY, profile.Theme);
        settings.Save();
        Apply();
        if (isChanged || forceNotify)
            dispatcher.Dispatch(new SignalEvent(UIThemeEvent.CHANGED));
    }

    static UIThemeType ToTheme(int stored) => stored == (int)UIThemeType.Dark ? UIThemeType.Dark : UIThemeType.Light;

    /// <summary>Takes the theme of a profile that was loaded or adopted.</summary>
    [EventHandler(ProfileEventSignal.LOADED)]
    [EventHandler(ApplicationEventSignal.RESTART, priority: -1)]
    void OnProfileChanged()
    {
        var theme = settings.Has(FormerKey) ? ToTheme(settings.GetInt(FormerKey)) : Theme;
        settings.Remove(FormerKey);
        SetTheme(theme, forceNotify: canvas.Theme.IsDark != (theme == UIThemeType.Dark));
    }

    void Apply() => canvas.Theme = IsDark ? Engine.Graphics.Theme.Dark : Engine.Graphics.Theme.Light;
}

public static class UIThemeInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<UIThemeManager>().Eager();
}
