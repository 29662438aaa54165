using Game.Adverts;
using Game.Bank;
using Game.Lives;
using Game.RateUs;
using Kernel.Boosters;
using Kernel.CoreFeatures;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Game.Core;

/// <summary>
/// Turns the level's lock state and the player's requests into a win, a loss, an exit or a retry. A level has at most
/// one result. Game modes derive from it and replace its screens and prices.
/// </summary>
public abstract partial class BaseWinLoseManager : IGameplayWinLoseManager, ILateTick
{
    const string WinScreenSource = "win_screen";

    /// <summary>The longest wait for queued blocks to fill a conveyor that is certain to jam, in seconds.</summary>
    const float MaxJamSeconds = 5;

    static readonly Dictionary<LevelStatus, string> Interstitials = new()
    {
        [LevelStatus.Win] = "inter_level_win",
        [LevelStatus.Loss] = "inter_level_loss",
        [LevelStatus.Exit] = "inter_level_exit",
        [LevelStatus.Retry] = "inter_level_retry",
    };

    [Inject]
    protected readonly GamePlayStopWatch GamePlayStopWatch = null!;

    [Inject]
    protected readonly LivesManager LivesManager = null!;

    [Inject]
    protected readonly WindowManager WindowManager = null!;

    [Inject]
    protected readonly LevelModel LevelModel = null!;

    [Inject]
    protected readonly ViewManager ViewManager = null!;

    [Inject]
    protected readonly List<IInjectionProvider> Providers = [];

    [Inject]
    protected readonly IProfileManager ProfileManager = null!;

    [Inject]
    protected readonly RewardManager RewardManager = null!;

    [Inject]
    protected readonly IReviveController ReviveController = null!;

    [Inject]
    protected readonly PreLoseGameController PreLoseGameController = null!;

    [Inject]
    protected readonly IGameplayGateway GameplayGateway = null!;

    [Inject]
    protected readonly EventDispatcher Dispatcher = null!;

    [Inject]
    protected readonly Loop Loop = null!;

    [Inject]
    protected readonly IAdvertManager AdvertManager = null!;

    [Inject]
    protected readonly IBankManager BankManager = null!;

    /// <summary><c>null</c> in the editor's preview, which must not move the player's progression.</summary>
    [Inject(Optional = true)]
    protected readonly IGameplayProgression? GameplayProgression = null;

    /// <summary><c>null</c> in the editor's preview, whose levels are not reported.</summary>
    [Inject(Optional = true)]
    protected readonly IGameplayTracker? Tracker = null;

    [Inject]
    readonly CoreFeaturesManager _features = null!;

    [Inject]
    readonly IRateUsManager _rateUs = null!;

    [Inject]
    readonly SeamlessCoreTransitionManager _seamless = null!;

    [Inject]
    readonly IActionQueue _queue = null!;

    [Inject]
    readonly NoticeController _notices = null!;

    [Inject]
    readonly IGameStateManager _states = null!;

    [Inject]
    readonly DependencyContainer _services = null!;

    /// <summary>Cancels the flow that waits to complete the level.</summary>
    CancellationTokenSource _pending = new();

    Stage _stage = Stage.Unloaded;

    /// <summary>Records the loss that is being resolved. It runs once, before the level is left.</summary>
    Action? _recordLoss;

    enum Stage
    {
        Unloaded,
        Playing,

        /// <summary>The level is won, which is recorded at the end of the frame.</summary>
        Won,

        /// <summary>A result is being shown. Only a revive leads back from here.</summary>
        Completing,
    }

    protected virtual string RewardWinSource => TransactionSource.LEVEL_WIN;
    protected virtual string ContinueWithoutWinScreenSource => WinScreenSource;

    /// <summary>Whether the level is gone, the game is shutting down or another game state is being entered.</summary>
    bool IsLeaving => _stage == Stage.Unloaded || _services.IsDisposed || _states.IsSwitching;

    bool IsAnimating => ViewManager.Animations.AnimationsGraph.IsLockedAny;
    LoseReasonType HardLockReason => LevelModel.CanRevive ? LoseReasonType.HardLock : LoseReasonType.NoRevive;

    /// <summary>Whether the next queued block still has a free slot on the conveyor.</summary>
    bool IsUnloading =>
        LevelModel.ConveyorUnloaderModel?.Candidate is { } next
        && LevelModel.Conveyor.Slots.Any(slot => slot.IsEmpty && slot.IsMatch(next));

    public virtual Task Initialize()
    {
        Subscribe();
        LivesManager.ConsumeLives();
        return Task.CompletedTask;
    }

    public virtual void OnExit()
    {
        if (_stage == Stage.Unloaded)
            return;
        _stage = Stage.Unloaded;
        LevelModel.OnLockedChanged -= CheckLevelState;
        CancelPending();
        _features.OnLevelExit();
    }

    public Task Win(string source) => OnLevelComplete(LevelStatus.Win, LoseReasonType.Undefined, source);

    public Task Lose(string source) =>
        OnLevelComplete(
            LevelStatus.Loss,
            LevelModel.CanRevive ? LoseReasonType.Undefined : LoseReasonType.NoRevive,
            source
        );

    /// <summary>Starts a loss with its last chance, whatever the level's state.</summary>
    public Task DebugLose(bool softLock) =>
        LoseInternal(softLock ? LoseReasonType.SoftLock : HardLockReason, "no_moves");

    /// <summary>
    /// Records a win in the frame in which the board was cleared, so that it survives a crash during the last
    /// animations. By now the winning move has been counted.
    /// </summary>
    public void LateTick(float dt)
    {
        if (_stage == Stage.Won)
            OnLevelComplete(LevelStatus.Win, LoseReasonType.Undefined, null).Forget();
    }

    /// <summary>Starts observing the level. An <see cref="Initialize"/> that takes no life calls only this.</summary>
    protected void Subscribe()
    {
        _stage = Stage.Playing;
        _recordLoss = null;
        LevelModel.OnLockedChanged += CheckLevelState;
    }

    /// <summary>Starts the flow for the new lock state, in place of the one that was waiting.</summary>
    protected virtual void CheckLevelState()
    {
        if (_stage != Stage.Playing)
            return;
        var locked = LevelModel.Locked;
        if (locked == LockedValue.OutOfMoves)
            return;
        CancelPending();
        if (locked == LockedValue.None)
            return;
        if (locked != LockedValue.LoseSoft)
            Dispatcher.Dispatch(new PickItemHelperEvent(PickItemHelperEvent.RESET_SELECT));
        ViewManager.PlayHaptic(locked == LockedValue.Win ? HapticType.Success : HapticType.Failure);
        if (locked == LockedValue.Win)
        {
            _stage = Stage.Won;
            GamePlayStopWatch.Crown();
            return;
        }
        var flow = locked switch
        {
            LockedValue.LoseHard => LoseInternal(HardLockReason, "conveyor_space"),
            LockedValue.LoseSoft => LoseInternal(LoseReasonType.SoftLock, "hardlock"),
            _ => LoseInternal(LoseReasonType.Bomb, "bomb"),
        };
        flow.Forget();
    }

    protected Task CompleteExit(string source) => OnLevelComplete(LevelStatus.Exit, LoseReasonType.Undefined, source);

    protected Task CompleteRetry(string source) => OnLevelComplete(LevelStatus.Retry, LoseReasonType.Undefined, source);

    /// <summary>Gives the level its result, unless it has one. A won level cannot end in any other way.</summary>
    protected async Task OnLevelComplete(LevelStatus status, LoseReasonType reason, string? source)
    {
        if (!Enum.IsDefined(status))
            throw new ArgumentOutOfRangeException(nameof(status), status, null);
        if (_stage != Stage.Playing && !(_stage == Stage.Won && status == LevelStatus.Win))
            return;
        _stage = Stage.Completing;
        LevelModel.IsBlockedUserInput = true;
        CancelPending();
        if (!await LevelContinueComplete(status, reason, source))
        {
            if (_stage == Stage.Completing)
                _stage = Stage.Playing;
            return;
        }
        if (status == LevelStatus.Win)
        {
            Track("win", source);
            ResolveWin().Forget();
        }
        else if (status == LevelStatus.Loss)
            await CompleteLoss(reason, source);
        else
        {
            Track("exit", source);
            _recordLoss = () => GameplayProgression?.LevelLose();
            (status == LevelStatus.Exit ? ResolveExit(status) : ResolveRetry(source ?? "")).Forget();
            RecordLoss();
        }
    }

    /// <summary>Returns whether to go on with the completion. A mode can show its own result here instead.</summary>
    protected virtual Task<bool> LevelContinueComplete(LevelStatus status, LoseReasonType reason, string? source) =>
        Task.FromResult(true);

    /// <summary>Returns whether the loss stands after the player's last chance. A bomb gives none.</summary>
    protected virtual Task<bool> ResolveLoseContinueFlow(LoseReasonType reason) =>
        reason == LoseReasonType.Bomb ? Task.FromResult(true) : PreLoseGameController.Activate();

    /// <summary>Returns whether the next level follows without a screen. Called before the progression moves.</summary>
    protected virtual bool ShouldContinueWithoutWinScreen() => false;

    protected virtual Task ContinueWithoutWinScreen(string source) => _seamless.TransitionToNextLevel(source);

    /// <param name="rewardModel">What is paid.</param>
    /// <param name="displayedReward">What the win screen shows first.</param>
    protected virtual void GetLevelReward(out RewardModel rewardModel, out Reward displayedReward)
    {
        displayedReward = LevelModel.LevelReward?.Reward ?? new();
        rewardModel = new(TransactionType.Game, PayloadGenerator.Generate(), displayedReward, RewardWinSource);
    }

    /// <summary>Shows the reward, which is already paid. Returns whether the player chose the next level.</summary>
    protected abstract Task<bool> ShowWinScreen(RewardModel rewardModel, Reward displayedReward);

    /// <summary>Shows the placement's advert if it is ready. A failure is logged and the flow goes on.</summary>
    protected virtual Task TryShowInterstitial(string placementID) =>
        AdvertManager.TryShowInterstitial(placementID, _queue);

    /// <summary>Waits until a cleared board has come to rest. A level that was won on request is left at once.</summary>
    protected async Task WaitForLastAnimations()
    {
        if (LevelModel.Locked != LockedValue.Win)
            return;
        var ct = _pending.Token;
        await Loop.NextFrame(ct);
        await Loop.Until(() => !IsAnimating, ct);
    }

    /// <summary>Waits for the last animations and the last chance, and then completes the level as lost.</summary>
    protected async Task LoseInternal(LoseReasonType reason, string source)
    {
        var ct = _pending.Token;
        var latest = Loop.Frame.Time + MaxJamSeconds;
        var isJam = LevelModel.Locked == LockedValue.LoseHard;

        // Picking a booster's target ends the last chance. It comes again if the level is still lost afterwards.
        do
        {
            await Loop.NextFrame(ct);
            await Loop.Until(() => !IsAnimating && !(isJam && IsUnloading) || Loop.Frame.Time > latest, ct);
            var stands = await ResolveLoseContinueFlow(reason);
            ct.ThrowIfCancellationRequested();
            if (!stands)
                continue;
            await OnLevelComplete(LevelStatus.Loss, reason, source);
            return;
        } while (LevelModel.Locked is LockedValue.LoseHard or LockedValue.LoseSoft);
    }

    async Task ResolveWin()
    {
        var skipsScreen = ShouldContinueWithoutWinScreen();
        ViewManager.ResetAlertMode();
        LivesManager.RecoverLives();
        GameplayProgression?.LevelWin();
        GetLevelReward(out var rewardModel, out var displayedReward);
        RewardManager.Store(rewardModel);
        await WaitForLastAnimations();
        RewardManager.Apply(rewardModel);
        if (skipsScreen)
        {
            ProfileManager.Save();
            await ContinueWithoutWinScreen(ContinueWithoutWinScreenSource);
            return;
        }
        var nextLevel = false;
        await Survive(async () =>
        {
            await _rateUs.TryShowWindow(TransactionSource.LEVEL_WIN);
            await TryShowInterstitial(Interstitials[LevelStatus.Win]);
            nextLevel = await ShowWinScreen(rewardModel, displayedReward);
            await _features.TryShowWinScreens();
        });
        if (!IsLeaving)
            GameplayGateway.Win(nextLevel, WinScreenSource).Forget();
    }

    /// <summary>Runs a flow of windows. Returns <c>false</c> if one of them failed or was destroyed.</summary>
    async Task<bool> Survive(Func<Task> windows)
    {
        try
        {
            await windows();
            return true;
        }
        catch (Exception ex)
        {
            if (ex is not OperationCanceledException)
                Log.Error($"[WinLose] {ex.Message}", ex);
            await Loop.NextFrame(_pending.Token); // The scene may be in the middle of being torn down.
            return false;
        }
    }

    void CancelPending()
    {
        var cancelled = _pending;
        _pending = new();
        cancelled.Cancel();
        PreLoseGameController.Deactivate();
    }

    void Track(string eventPart, string? source) =>
        Tracker?.Track(eventPart, tricksInfo: true, source, GamePlayStopWatch.Elapsed, movesInfo: true);
}
