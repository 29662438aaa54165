using Engine.Graphics;

namespace Game.Settings;

/// <summary>Records what the player has discovered, so that no tutorial explains it.</summary>
public interface ITutorialMarkers
{
    void AddMarker(string marker);
}

/// <summary>The switches for music, sound, vibration and the theme.</summary>
public sealed class SettingsHandles : Column
{
    public const string ThemeAnchor = "settings_theme";

    /// <summary>The tutorial marker of a player who has found the theme switch.</summary>
    public const string DarkModeTutorialMarker = "DarkModeTutorial";

    readonly Toggle _music,
        _sound,
        _haptic,
        _theme;

    readonly Card _hapticRow;

    [Inject(Optional = true)]
    readonly IAudioManager? _audio = null;

    [Inject(Optional = true)]
    readonly IHapticManager? _haptics = null;

    [Inject(Optional = true)]
    readonly IUIThemeManager? _themes = null;

    [Inject(Optional = true)]
    readonly SettingsTracker? _tracker = null;

    [Inject(Optional = true)]
    readonly ITutorialMarkers? _tutorials = null;

    /// <param name="source">The name under which actions are reported.</param>
    public SettingsHandles(string source)
    {
        Source = source;
        Gap = 20;
        Align = Align.Stretch;
        _music = new(_ => OnMusicToggle());
        _sound = new(_ => OnSoundToggle());
        _haptic = new(_ => OnHapticToggle());
        _theme = new(_ => OnThemeToggle());
        _theme.Object.Add(new Anchor(ThemeAnchor));
        _hapticRow = CreateRow(Sign.Vibration, "settings.haptic", _haptic);
        Add(CreateRow(Sign.Music, "settings.music", _music));
        Add(CreateRow(Sign.Sound, "settings.sound", _sound));
        Add(_hapticRow);
        Add(CreateRow(Sign.Moon, "settings.dark", _theme));
    }

    public string Source { get; }

    public static Card CreateRow(Sign sign, string key, Element control) =>
        new()
        {
            new SignPicture(sign),
            new Label(key, TextKind.Value) { Side = Side.Start, Grow = 1 },
            control,
        };

    [EventHandler(UIThemeEvent.CHANGED)]
    public void UpdateView()
    {
        _sound.IsOn = _audio?.Sound == true;
        _music.IsOn = _audio?.Music == true;
        _hapticRow.Object.IsActiveSelf = _haptics?.IsAvailable == true;
        _haptic.IsOn = _haptics?.Enabled == true;
        _theme.IsOn = _themes?.IsDark == true;
    }

    public void OnMusicToggle() => Switch(_audio, "settings_music", audio => audio.Music = !audio.Music);

    public void OnSoundToggle() => Switch(_audio, "settings_sound", audio => audio.Sound = !audio.Sound);

    public void OnHapticToggle() => Switch(_haptics, "settings_haptic", ToggleHaptics);

    public void OnThemeToggle() => Switch(_themes, "settings_darkmode", ToggleTheme);

    static void ToggleHaptics(IHapticManager haptics)
    {
        haptics.Enabled = !haptics.Enabled;
        if (!haptics.Enabled)
            return;
        haptics.ActivateHaptic();
        haptics.Play(HapticType.Success);
    }

    void ToggleTheme(IUIThemeManager themes)
    {
        themes.Toggle();
        _tutorials?.AddMarker(DarkModeTutorialMarker);
    }

    void Switch<T>(T? service, string action, Action<T> toggle)
        where T : class
    {
        if (service != null)
        {
            toggle(service);
            _tracker?.Track(action, Source);
        }
        UpdateView();
    }
}
