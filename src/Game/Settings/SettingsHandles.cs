using Engine.Graphics;

namespace Game.Settings;

/// <summary>Records what the player has discovered, so that no tutorial explains it.</summary>
interface ITutorialMarkers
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

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly IHapticManager _haptics = null!;

    [Inject]
    readonly IUIThemeManager _themes = null!;

    [Inject]
    readonly SettingsTracker _tracker = null!;

    [Inject]
    readonly ITutorialMarkers _tutorials = null!;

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
        _sound.IsOn = _audio.Sound;
        _music.IsOn = _audio.Music;
        _hapticRow.Object.IsActiveSelf = _haptics.IsAvailable;
        _haptic.IsOn = _haptics.Enabled;
        _theme.IsOn = _themes.IsDark;
    }

    public void OnMusicToggle()
    {
        _audio.Music = !_audio.Music;
        Complete("settings_music");
    }

    public void OnSoundToggle()
    {
        _audio.Sound = !_audio.Sound;
        Complete("settings_sound");
    }

    public void OnHapticToggle()
    {
        _haptics.Enabled = !_haptics.Enabled;
        if (_haptics.Enabled)
        {
            _haptics.ActivateHaptic();
            _haptics.Play(HapticType.Success);
        }
        Complete("settings_haptic");
    }

    public void OnThemeToggle()
    {
        _themes.Toggle();
        _tutorials.AddMarker(DarkModeTutorialMarker);
        Complete("settings_darkmode");
    }

    void Complete(string action)
    {
        _tracker.Track(action, Source);
        UpdateView();
    }
}
