using Engine.Graphics;
using Game.Badges;
using Game.Identity;
using Game.Settings;
using Game.Widgets;

namespace Game.Meta.Identity;

/// <summary>Shows the player's avatar and opens the player window.</summary>
sealed class PlayerButton : PictureButton
{
    readonly AvatarView _avatar = new(124);
    readonly Badge _notificator = NewMarker.Create();

    [Inject]
    readonly PlayerManager _player = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;

    public PlayerButton()
    {
        Clicked = OnClick;
        Add([_avatar, _notificator]);
    }

    public bool IsMarked => _notificator.Object.IsActiveSelf;

    [Inject]
    [EventHandler(PlayerEvent.UPDATE)]
    void Initialize()
    {
        _avatar.Show(_player.Avatar, _player.Frame);
        _notificator.Object.IsActiveSelf = _player.HasNew;
    }

    [EventHandler(WindowEvent.HIDE_INITIATION)]
    void OnWindowHide(WindowModel model)
    {
        if (model is PlayerWindowModel)
            Initialize();
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransactionComplete(Transaction transaction)
    {
        if (transaction.Packs.Any(pack => pack is PermanentPack) && _player.HasNew)
            _notificator.Object.IsActiveSelf = true;
    }

    void OnClick()
    {
        if (!_locker.Check())
            _windows.Show(new PlayerWindowModel());
    }
}

sealed class PlayerWidget : AnimatedWidget
{
    public override string ID => nameof(PlayerWidget);

    protected override Element Build() => new PlayerButton();
}

sealed class PlayerModule : WidgetModule
{
    protected override Element Build() => new PlayerWidget();
}

sealed class SettingsModule : WidgetModule
{
    protected override Element Build() => new SettingsWidget();
}

/// <summary>
/// Puts the settings button into a corner of the home screen, and the player's into another once there are rivals to
/// see a name.
/// </summary>
sealed class CornerWidgetProvider(IWidgetDisplayManager widgets, IProgressionManager progression)
    : IWidgetProvider,
        IInitialize
{
    /// <summary>The number of won levels that opens the leagues.</summary>
    const int FirstLeague = 23;

    public void Initialize() => widgets.Register(this);

    public IEnumerable<UIModuleInjection> GetWidgets() =>
        progression.GlobalLevelID < FirstLeague
            ? [Settings()]
            : [Settings(), new(nameof(PlayerModule), HomeRoots.Avatar, "player")];

    static UIModuleInjection Settings() => new(nameof(SettingsModule), HomeRoots.Settings, "settings");
}
