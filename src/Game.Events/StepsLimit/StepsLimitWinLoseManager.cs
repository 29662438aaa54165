using Game.Core;
using Game.Events.LevelModes;
using Kernel.Blocks;
using Kernel.Boosters;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Session;

namespace Game.Events.StepsLimit;

/// <summary>After the last step, lets the conveyor finish what it can. The level is lost unless that wins it.</summary>
sealed class StepsLimitWinLoseManager(StepsLimitStateParams request, StepsLimitController steps)
    : DayModeWinLoseManager(request.StepsLimitModelContext)
{
    [Inject]
    readonly ConveyorMotor _motor = null!;

    [Inject]
    readonly GameplayTimeManager _clock = null!;

    float LapSeconds => LevelModel.Conveyor.Loop.Count / LevelModel.ConveyorConfig.BlockSpeed;

    public override Task Initialize()
    {
        steps.Initialize();
        steps.OnStepsLimitReached += OnOutOfSteps;
        steps.OnStepsRefilled += OnStepsRefilled;
        return base.Initialize();
    }

    public override void OnExit()
    {
        steps.OnStepsLimitReached -= OnOutOfSteps;
        steps.OnStepsRefilled -= OnStepsRefilled;
        base.OnExit();
    }

    protected override Task<bool> ResolveLoseContinueFlow(LoseReasonType reason) =>
        reason == LoseReasonType.OutOfMoves ? Task.FromResult(true) : base.ResolveLoseContinueFlow(reason);

    void OnOutOfSteps()
    {
        if (LevelModel.IsWinGuaranteed())
            return;
        LevelModel.ChangeLockedState(LockedValue.OutOfMoves, withNotifier: false);
        LevelModel.IsBlockedUserInput = true;
        PreLoseGameController.InputConfirmed();
        Dispatcher.Dispatch(new PickItemHelperEvent(PickItemHelperEvent.RESET_SELECT));
        ViewManager.PlayHaptic(HapticType.Failure);
        LoseAsync(ViewManager.Scene.Object.DestroyToken).Forget();
    }

    void OnStepsRefilled() => _motor.SmoothStart().Forget();

    async Task LoseAsync(CancellationToken ct)
    {
        await WaitForConveyor(ct);
        if (TryResolveOutOfMovesWin())
            return;
        await _motor.SmoothStop();
        ct.ThrowIfCancellationRequested();
        if (!TryResolveOutOfMovesWin())
            await LoseInternal(LoseReasonType.OutOfMoves, "no_steps");
    }

    /// <summary>Waits for the moves that the conveyor should still make, or for a whole lap without any.</summary>
    async Task WaitForConveyor(CancellationToken ct)
    {
        var conveyor = LevelModel.CollectConveyorContext();
        var seen = LevelModel.UserProcesses;
        var target = seen + conveyor.AmountInserted + conveyor.AmountUnload + CountUnpaintedHiddenBlocksInFlow();
        var idle = 0f;
        while (seen < target && idle < LapSeconds && LevelModel.Containers > 0)
        {
            await Loop.NextFrame(ct);
            if (LevelModel.UserProcesses != seen)
                idle = 0;
            else if (!_clock.IsPaused)
                idle += Loop.Frame.Delta * _clock.LastModifier;
            seen = LevelModel.UserProcesses;
        }
    }

    /// <summary>Counts the blocks that need one more move, their painting, before they can be placed.</summary>
    int CountUnpaintedHiddenBlocksInFlow() =>
        LevelModel
            .Conveyor.Slots.Select(slot => slot.Block)
            .Concat(LevelModel.ConveyorUnloaderModel.Queue)
            .Count(block => block is IHiddenBlock { IsHiddenColor: true });

    /// <summary>Finds a win, which the level's own test does not look for while input is blocked.</summary>
    bool TryResolveOutOfMovesWin()
    {
        if (LevelModel.Containers == 0)
            LevelModel.ChangeLockedState(LockedValue.Win, withNotifier: true);
        return LevelModel.Locked == LockedValue.Win;
    }
}

sealed class StepsLimitReviveController(StepsLimitController steps) : BaseReviveController
{
    protected override bool TryHandleCustomRevive(LockedValue lockState)
    {
        if (lockState != LockedValue.OutOfMoves)
            return false;
        steps.OnRevive();
        LevelModel.ChangeLockedState(LockedValue.None, withNotifier: false);
        LevelModel.CheckLevelState();
        return true;
    }
}
