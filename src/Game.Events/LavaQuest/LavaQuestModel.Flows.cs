using Game.Meta.LiveOps;
using Game.Ports;

namespace Game.Events.LavaQuest;

// The windows around a round. One flow runs at a time, so no result is shown or paid twice.
sealed partial class LavaQuestModel
{
    /// <summary>The time after which a round that was offered but neither joined nor looked at is offered again.</summary>
    const long StaleOfferSeconds = 1800;

    Task _flow = Task.CompletedTask;

    /// <summary>Whether the flow waits until the queue opens the main window. A click on the widget opens it at once.</summary>
    bool _awaitsTurn;

    protected override string ResultState => Visual.ResultState;

    bool IsBusy => !_flow.IsCompleted;

    public override void Click()
    {
        if (!RequireNetwork())
            return;
        if (_awaitsTurn)
            Show("widget");
        else if (IsBusy)
            return;
        else if (!IsActive)
            base.Click();
        else if (IsOnCooldown)
            Windows.Show(new FeatureWindowModel(this, Visual.StageCooldownWindow));
        else if (!record.Started)
            StartNewRound(immediate: true);
        else if (!TryHandleLevelResult("widget"))
            Show("widget");
    }

    /// <summary>Returns whether the device is online, and otherwise says so.</summary>
    public bool RequireNetwork()
    {
        if (!Device.IsNetworkReachable)
            Windows.Show(AlertWindowModel.NoConnection());
        return Device.IsNetworkReachable;
    }

    public void MarkIntroduced()
    {
        record.Introduced = true;
        record.LastIntroduceTimestamp = Now;
    }

    public Task ShowInfoWindow() => Ask(new LavaQuestOverlayModel(this, Visual.Info));

    protected override WindowModel MainWindow(string source) =>
        new LavaQuestMainWindowModel(this) { IsExpired = IsDue && !record.TargetReached };

    protected override Task Introduce(CancellationToken ct)
    {
        if (Activate())
            _flow = OfferAndShowRound(OfferRound());
        return _flow;
    }

    protected override void OnOpened(string source) => CheckFirstInfoShow().Forget();

    protected override async Task Settle()
    {
        while (IsBusy)
            await Task.WhenAny(_flow);
        if (!IsInResultState || !Device.IsNetworkReachable)
            return;
        var isCutShort = record is { Started: true, TargetReached: false } && !IsOnCooldown;
        if (record.TargetReached)
            Run(ShowRewardFlow("auto"));
        else if (isCutShort)
            Run(AutoOpenMainWindow("auto"));
        await Task.WhenAny(_flow);
        // A prize whose window never opened is tried again. A round that was cut short is not.
        if (record.TargetReached)
            return;
        Conclude();
        // Whoever has seen the board learns why the widget is gone, unless the board has just shown the end.
        if (record.InfoWindowShow && !isCutShort && CanEnqueue(ResultPriority))
            await Enqueue(ResultPriority, _ => Ask(new LavaQuestOverlayModel(this, Visual.FinalWindow)));
    }

    void TryStartup()
    {
        if (IsOnCooldown)
            return;
        var isStale = !record.Seen && Now - record.LastIntroduceTimestamp > StaleOfferSeconds;
        if (record.Started)
            TryHandleLevelResult("auto");
        else if (!record.Introduced || isStale)
            StartNewRound(immediate: false);
    }

    /// <summary>Shows what has happened since the player last looked, and returns whether there is anything.</summary>
    bool TryHandleLevelResult(string source)
    {
        if (IsBusy)
            return true;
        if (IsRoundLost)
            Run(ShowLoseFlow(source));
        else if (record.TargetReached)
            Run(ShowRewardFlow(source));
        else if (LastViewedState.PlayerScore != CurrentState.PlayerScore)
            Run(AutoOpenMainWindow(source));
        else
            return false;
        return true;
    }

    void Run(Task flow)
    {
        _flow = flow;
        flow.Forget();
    }

    void StartNewRound(bool immediate)
    {
        DealRound();
        if (!IsBusy)
            Run(EnqueueStart(immediate));
    }

    Task EnqueueStart(bool immediate) =>
        OfferAndShowRound(
            Enqueue(immediate ? WindowActionPriorities.WindowRuntimeDisplay : StartPriority, _ => OfferRound())
        );

    async Task OfferAndShowRound(Task offer)
    {
        await offer;
        if (CanShow)
            Show("intro");
    }

    async Task OfferRound()
    {
        if (!IsActive || !(await Ask(new FeatureWindowModel(this, Visual.StageStartWindow))).Accepted)
            return;
        if (!IsExpired)
            await Ask(new LavaQuestOverlayModel(this, Visual.FindEnemyWindow));
        if (IsExpired)
            Complete();
        else
            Start();
    }

    /// <summary>Queues the main window, and completes when it has closed.</summary>
    async Task AutoOpenMainWindow(string source, Action<LavaQuestMainWindowModel>? opened = null)
    {
        // A window that is open shows an earlier state.
        if (OpenWindow is { } open)
            await open.HideCompletion;
        _awaitsTurn = true;
        try
        {
            await EnqueueResult(Display, DisplayPriority);
        }
        finally
        {
            _awaitsTurn = false;
        }

        async Task Display(CancellationToken ct)
        {
            _awaitsTurn = false;
            if (IsConcluded)
                throw new OperationCanceledException();
            var window = (LavaQuestMainWindowModel)Show(source);
            opened?.Invoke(window);
            await window.HideCompletion;
            record.DisplayTimestamp = Now;
        }
    }

    async Task ShowLoseFlow(string source)
    {
        await AutoOpenMainWindow(source);
        LoseRound();
        // Without a cooldown, nothing else would offer the next round.
        _isStartupDue = true;
    }

    async Task ShowRewardFlow(string source)
    {
        using var hold = Hold(ContentMutex.Reward);
        LavaQuestMainWindowModel? window = null;
        var display = AutoOpenMainWindow(source, opened => window = opened);
        await Loop.Until(() => window is { AnimationCompleted: true } || display.IsCompleted, DestroyToken);

        var stage = LastViewedState.Stage;
        var prize = window is { AnimationCompleted: true } ? WinRound() : null;
        var hasNextRound = prize != null && IsActive && !IsOnCooldown;
        if (hasNextRound)
            DealRound();
        if (prize != null)
            await ShowResultWindow(prize, stage);
        Hide();
        await display;
        if (hasNextRound)
            await EnqueueStart(immediate: true);
    }

    async Task ShowResultWindow(RewardModel prize, int stage)
    {
        List<LavaQuestInjectionModel> modules =
        [
            .. GetInjections(LavaQuestRoots.RewardChest),
            .. GetInjections(LavaQuestRoots.Foreground),
        ];
        modules.ForEach(module => module.Stage = stage);
        var screen = new RewardScreenModel(prize.Rewards, modules, Visual.RewardScreen)
        {
            Header = prize.Header ?? "",
            Notice = prize.Notice ?? "",
            Footer = prize.Footer ?? "",
        };
        // A screen that is cancelled, or has nothing to show, must not keep the main window open.
        await Task.WhenAny(_rewards.Apply(prize, screen).HideCompletion.AsTask());
    }

    async Task CheckFirstInfoShow()
    {
        if (!record.InfoWindowShow)
        {
            record.InfoWindowShow = true;
            await ShowInfoWindow();
        }
        Dispatcher.Dispatch(Signal(LavaQuestEvent.OPENED));
    }
}
