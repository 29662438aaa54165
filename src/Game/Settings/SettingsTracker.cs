namespace Game.Settings;

/// <summary>Reports actions in the settings, each with the state of all switches after it.</summary>
public sealed class SettingsTracker(QMX qmx) : IInitialize
{
    [Inject(Optional = true)]
    readonly IAudioManager? _audio = null;

    [Inject(Optional = true)]
    readonly IHapticManager? _haptics = null;

    [Inject(Optional = true)]
    readonly IUIThemeManager? _themes = null;

    bool IsDark => _themes?.IsDark == true;

    public void Initialize() => SetDarkMode();

    public void Track(string action, string source)
    {
        qmx.LogEvent(
            action,
            new()
            {
                { "popup_type", source },
                { "sound_on", _audio?.Sound == true },
                { "music_on", _audio?.Music == true },
                { "haptic_on", _haptics?.Enabled == true },
                { "darkmode_on", IsDark },
            }
        );
        SetDarkMode();
    }

    [EventHandler(UIThemeEvent.CHANGED)]
    public void SetDarkMode() => qmx.SetParameter("mode", IsDark ? "dark" : "light");
}

public static class SettingsTrackerInstaller
{
    public static void Install(Container project) => project.Bind<SettingsTracker>().Eager();
}
