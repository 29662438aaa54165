using Game.Lives;
using Kernel.Boosters;
using Kernel.CoreFeatures;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Game.Core;

/// <summary>
/// Turns the level's lock state and the player's requests into a result, and starts the flow that follows from it.
/// Game modes derive from it and replace its screens, prices and single steps.
/// </summary>
public abstract partial class BaseWinLoseManager : IGameplayWinLoseManager, ILateTick
{
    [Inject]
    protected readonly LevelModel LevelModel = null!;

    [Inject]
    protected readonly ViewManager ViewManager = null!;

    [Inject]
    protected readonly GamePlayStopWatch GamePlayStopWatch = null!;

    [Inject]
    protected readonly LivesManager LivesManager = null!;

    [Inject]
    protected readonly WindowManager WindowManager = null!;

    [Inject]
    protected readonly PreLoseGameController PreLoseGameController = null!;

    [Inject]
    protected readonly EventDispatcher Dispatcher = null!;

    [Inject]
    protected readonly Loop Loop = null!;

    [Inject]
    readonly CoreFeaturesManager _features = null!;

    [Inject]
    readonly LevelResult _result = null!;

    [Inject]
    readonly WinFlow _win = null!;

    [Inject]
    readonly LossFlow _loss = null!;

    [Inject]
    readonly LeaveFlow _leave = null!;

    LoseReasonType HardLockReason => LevelModel.CanRevive ? LoseReasonType.HardLock : LoseReasonType.NoRevive;

    public virtual Task Initialize()
    {
        Subscribe();
        LivesManager.ConsumeLives();
        return Task.CompletedTask;
    }

    public virtual void OnExit()
    {
        if (_result.Stage == LevelStage.Unloaded)
            return;
        LevelModel.OnLockedChanged -= CheckLevelState;
        _result.Unload();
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

    public Task Exit(string source) => _leave.RequestExit(source);

    public virtual Task Retry(string source) => _leave.RequestRetry(source);

    /// <summary>
    /// Records a win in the frame in which the board was cleared, so that it survives a crash during the last
    /// animations. By now the winning move has been counted.
    /// </summary>
    public void LateTick(float dt)
    {
        if (_result.Stage == LevelStage.Cleared)
            OnLevelComplete(LevelStatus.Win, LoseReasonType.Undefined, null).Forget();
    }

    protected internal Task CompleteExit(string source) =>
        OnLevelComplete(LevelStatus.Exit, LoseReasonType.Undefined, source);

    protected internal Task CompleteRetry(string source) =>
        OnLevelComplete(LevelStatus.Retry, LoseReasonType.Undefined, source);

    /// <summary>Returns whether to go on with the completion. A mode can show its own result here instead.</summary>
    protected virtual Task<bool> LevelContinueComplete(LevelStatus status, LoseReasonType reason, string? source) =>
        Task.FromResult(true);

    /// <inheritdoc cref="WinFlow.WaitForLastAnimations"/>
    protected Task WaitForLastAnimations() => _win.WaitForLastAnimations();

    /// <summary>Starts observing the level. An <see cref="Initialize"/> that takes no life calls only this.</summary>
    protected void Subscribe()
    {
        _result.Begin();
        LevelModel.OnLockedChanged += CheckLevelState;
    }

    /// <summary>Starts the flow for the new lock state, in place of the one that was waiting.</summary>
    protected virtual void CheckLevelState()
    {
        var locked = LevelModel.Locked;
        if (_result.Stage != LevelStage.Playing || locked == LockedValue.OutOfMoves)
            return;
        _result.Interrupt();
        if (locked == LockedValue.None)
            return;
        if (locked != LockedValue.LoseSoft)
            Dispatcher.Dispatch(new PickItemHelperEvent(PickItemHelperEvent.RESET_SELECT));
        ViewManager.PlayHaptic(locked == LockedValue.Win ? HapticType.Success : HapticType.Failure);
        if (locked == LockedValue.Win)
        {
            _result.MarkCleared();
            GamePlayStopWatch.Crown();
            return;
        }
        // Analytics calls a full conveyor "conveyor_space" and a soft loss "hardlock".
        var flow = locked switch
        {
            LockedValue.LoseHard => LoseInternal(HardLockReason, "conveyor_space"),
            LockedValue.LoseSoft => LoseInternal(LoseReasonType.SoftLock, "hardlock"),
            _ => LoseInternal(LoseReasonType.Bomb, "bomb"),
        };
        flow.Forget();
    }

    /// <summary>Completes the level as lost, unless the player uses the last chance.</summary>
    protected async Task LoseInternal(LoseReasonType reason, string source)
    {
        if (await _loss.IsLostAfterLastChance(reason))
            await OnLevelComplete(LevelStatus.Loss, reason, source);
    }

    /// <summary>Gives the level its result, unless it has one, and starts the flow that follows.</summary>
    protected async Task OnLevelComplete(LevelStatus status, LoseReasonType reason, string? source)
    {
        if (!Enum.IsDefined(status))
            throw new ArgumentOutOfRangeException(nameof(status), status, null);
        if (!_result.TryDecide(status, source))
            return;
        LevelModel.IsBlockedUserInput = true;
        var continues = false;
        try
        {
            continues = await LevelContinueComplete(status, reason, source);
        }
        finally
        {
            if (!continues)
                _result.Revoke();
        }
        if (continues)
            RunFlow(status, reason).Forget();
    }

    /// <summary>Runs the flow of the result. If it fails, the player is led out of the level all the same.</summary>
    async Task RunFlow(LevelStatus status, LoseReasonType reason)
    {
        try
        {
            await (
                status switch
                {
                    LevelStatus.Win => _win.Run(),
                    LevelStatus.Loss => _loss.Run(reason),
                    _ => _leave.Run(),
                }
            );
        }
        catch (Exception ex)
        {
            if (ex is not OperationCanceledException)
                Log.Error($"[WinLose] {ex.Message}", ex);
            await Loop.NextFrame(_result.NextChange); // The scene may be in the middle of being torn down.
            if (status == LevelStatus.Win)
                _win.Leave(nextLevel: false);
            else if (!_result.IsLeaving)
                await ResolveExit(LevelStatus.Loss);
        }
    }
}
