using Engine.Graphics;
using Game.Badges;
using Game.Competitions.Tournaments;
using Game.Meta.LiveOps;

namespace Game.Competitions.Leagues;

/// <summary>The leagues' tab on the home screen.</summary>
sealed class LeaguesSwitchButton : SwitchButton
{
    [Inject]
    readonly LeaguesManager _manager = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;

    [Inject]
    readonly LeaguesTabExperienceSettings _settings = null!;

    readonly Badge _notification = NewMarker.Create();
    IUILifecycle? _window;

    public LeaguesSwitchButton()
        : base(PrizeArt.Cup(Toy.Brass), "meta.tab.leagues")
    {
        SortingLayer = UISortingLayer.UIForeground;
        Icon.Add(_notification);
        Icon.Object.Add(new Anchor(LeaguesModel.Anchor));
    }

    public override bool IsAvailable => _settings.Config.Visible;

    public override bool Show(out Task task)
    {
        task = Task.CompletedTask;
        if (_locker.Check())
            return false;
        if (!Device.IsNetworkReachable)
        {
            _windows.Show(AlertWindowModel.NoConnection());
            return false;
        }
        if (_manager.Leagues is not { CanShow: true } leagues)
        {
            ShowHint();
            return false;
        }
        _window = leagues.Show("user");
        task = _window.ShowCompletion.AsTask();
        return true;
    }

    public override bool Hide(out Task task)
    {
        _window = null;
        task = _manager.Leagues?.Hide()?.HideCompletion.AsTask() ?? Task.CompletedTask;
        return true;
    }

    void ShowHint()
    {
        var tooltip = TooltipModel.CreateTextTooltip(
            Icon.Object,
            _manager.Leagues is { Status: < LiveEventStatus.Result }
                ? "main.hud.tab.leaderboard.hint.updating"
                : "main.hud.tab.leaderboard.hint.coming",
            TooltipPosition.Above
        );
        if (_manager.LevelsLeft is > 0 and var levels)
            tooltip.AddContentText(new("event.locked.many", levels));
        _tooltips.Show(tooltip);
    }

    [Inject, EventHandler(LeaguesEvent.NOTIFICATION_UPDATE)]
    void CheckNotification() =>
        _notification.Object.IsActiveSelf =
            _manager.Leagues is { Status: <= LiveEventStatus.Active } leagues && leagues.IsNeedShowNotification();

    [Inject]
    void UpdateLockState() => SetLockedState(_manager.LevelsLeft > 0);

    [ExperienceUpdateHandler(LeaguesTabExperienceKey.KEY)]
    void OnExperienceConfigUpdated() => RefreshAvailability();

    // A news message opens the window without the tab.
    [EventHandler(WindowEvent.SHOW_COMPLETION)]
    void OnWindowShown(WindowEvent e)
    {
        if (e.Model != _window && e.Model is TournamentLeaderboardScreenModel { TournamentModel: LeaguesModel })
            Switch();
    }

    [EventHandler(WindowEvent.HIDE_COMPLETION)]
    void OnWindowHidden(WindowEvent e)
    {
        if (e.Model == _window && IsActive)
            Return();
    }
}

sealed class TooltipContentLeaguesUpdateInjection(int place)
    : UIModuleInjection(nameof(TooltipContentLeaguesUpdate), Tooltip.Root, "text", int.MaxValue)
{
    public int Place => place;
}

/// <summary>Tells the player of a better place.</summary>
sealed class TooltipContentLeaguesUpdate : UIModule<TooltipContentLeaguesUpdateInjection>
{
    readonly Label _place = new(TextKind.Value);

    protected override Element Build() => new Row { new Picture(LeaguesArt.Chevron(1, Theme.Go.Tint)), _place };

    protected override Task OnInitialize(CancellationToken ct)
    {
        _place.Set("leagues.update", Injection.Place);
        return Task.CompletedTask;
    }
}
