using Engine.Graphics;

namespace Game.Settings;

/// <summary>Shows a game mode's own settings window. Bind one in the mode's scene.</summary>
public interface ISettingsPresenter
{
    void Show();
}

/// <summary>Opens the settings through the scene's presenter, or else the given window.</summary>
public sealed class SettingsButton : SquareButton
{
    public const string AnchorID = "hud_settings";

    readonly string _window;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;

    /// <summary><c>null</c> at home and in levels of the progression.</summary>
    [Inject(Optional = true)]
    readonly ISettingsPresenter? _presenter = null;

    /// <param name="window">The class name of a <see cref="SettingsWindow"/>.</param>
    public SettingsButton(Sign sign = Sign.Gear, string window = nameof(SettingsWindow))
        : base(sign)
    {
        _window = window;
        Clicked = OnClick;
        Object.Add(new Anchor(AnchorID));
        Add(new VaultrinNotifier());
        Add(new SupportNotifier());
    }

    /// <summary>Whether a tutorial's lock keeps the settings closed.</summary>
    public bool CanLocked { get; init; } = true;

    /// <summary>Returns whether a click opens the settings now.</summary>
    public Func<bool> CanOpen { get; set; } = static () => true;

    void OnClick()
    {
        if (!CanOpen() || CanLocked && _locker.Check())
            return;
        if (_presenter != null)
            _presenter.Show();
        else
            _windows.Show(new SettingsWindowModel(_window));
    }
}

/// <summary>The settings button of the home screen.</summary>
public sealed class SettingsWidget : AnimatedWidget
{
    public override string ID => nameof(SettingsWidget);

    protected override Element Build() => new SettingsButton { Place = Place.Center() };
}
