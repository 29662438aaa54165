using Game.Core.UI;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Game.Core;

/// <summary>Ends a level with a simple win or loss window.</summary>
public sealed class PlainWinLoseManager : IGameplayWinLoseManager
{
    /// <summary>Seconds without a move after which a soft loss ends the level.</summary>
    const float SoftLossDelay = 3;

    /// <summary>Seconds between the last movement and the result window.</summary>
    const float WindowDelay = 0.5f;

    /// <summary>Seconds after which the loss window opens even if blocks are still moving.</summary>
    const float MaxJamSeconds = 5;

    [Inject]
    readonly LevelModel _level = null!;

    [Inject]
    readonly ViewManager _views = null!;

    [Inject]
    readonly GamePlayStopWatch _stopWatch = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly IProgressionManager _playerProgress = null!;

    [Inject]
    readonly IGameplayProgression _progression = null!;

    [Inject]
    readonly IGameplayTracker _tracker = null!;

    [Inject]
    readonly IGameplayGateway _gateway = null!;

    [Inject]
    readonly IGameStateManager _states = null!;

    [Inject]
    readonly Loop _loop = null!;

    CancellationTokenSource _ending = new();
    bool _isOver;

    /// <summary>Whether no animation is playing and the next queued block has no free slot.</summary>
    bool IsStill =>
        !_views.Animations.AnimationsGraph.IsLockedAny
        && !(
            _level.ConveyorUnloaderModel.Candidate is { } next
            && _level.Conveyor.Slots.Any(slot => slot.IsEmpty && slot.IsMatch(next))
        );

    /// <summary>Whether another state change began while the window was closing.</summary>
    bool IsLeaving => _states.IsSwitching;

    public Task Initialize()
    {
        _isOver = false;
        _level.OnLockedChanged += OnLockedChanged;
        return Task.CompletedTask;
    }

    public void OnExit()
    {
        _level.OnLockedChanged -= OnLockedChanged;
        _ending.Cancel();
    }

    public Task Exit(string source) => Leave(LevelStatus.Exit, source);

    public Task Retry(string source) => Leave(LevelStatus.Retry, source);

    public Task Win(string source) => TryEnd() ? ShowWin(source, _ending.Token) : Task.CompletedTask;

    public Task Lose(string source) => TryEnd() ? ShowLoss(source) : Task.CompletedTask;

    /// <summary>Cancels the pending ending and starts the one for the level's new state.</summary>
    void OnLockedChanged()
    {
        _ending.Cancel();
        _ending = new();
        if (_level.Locked == LockedValue.Win && TryEnd())
            ShowWin(null, _ending.Token).Forget();
        if (_level.Locked is LockedValue.LoseHard or LockedValue.LoseSoft or LockedValue.LoseBomb)
            FollowLoss(_level.Locked, _ending.Token).Forget();
    }

    /// <summary>Records the win immediately and shows the window once the animations have ended.</summary>
    async Task ShowWin(string? source, CancellationToken ct)
    {
        _stopWatch.Crown();
        await _loop.NextFrame(ct); // The winning move is still being counted.
        Track("win", source);
        _progression.LevelWin();
        await _loop.Until(() => IsStill, ct);
        await _loop.Delay(WindowDelay, ct);
        await _windows.Ask(new LevelWonWindowModel(_playerProgress.GlobalLevelID));
        if (!IsLeaving)
            _gateway.Win(nextLevel: true, "win_screen").Forget();
    }

    /// <summary>Fast-forwards until nothing moves, then shows the loss.</summary>
    async Task FollowLoss(LockedValue how, CancellationToken ct)
    {
        try
        {
            if (how == LockedValue.LoseHard)
                _level.ActivateFastMode();
            var latest = _loop.Frame.Time + MaxJamSeconds;
            await _loop.Until(() => IsStill || _loop.Frame.Time > latest, ct);
        }
        finally
        {
            _level.DeactivateFastMode();
        }
        await _loop.Delay(how == LockedValue.LoseSoft ? SoftLossDelay : WindowDelay, ct);
        if (!TryEnd())
            return;
        await ShowLoss(
            how switch
            {
                LockedValue.LoseSoft => "hardlock",
                LockedValue.LoseBomb => "bomb",
                _ => "conveyor_space",
            }
        );
    }

    async Task ShowLoss(string source)
    {
        await _windows.Ask(
            _level.Locked == LockedValue.LoseHard
                ? new LevelLostWindowModel("level.lost.name", "level.lost.text")
                : new LevelLostWindowModel("level.stuck.name", "level.stuck.text")
        );
        Track("loss", source);
        _progression.LevelRetry();
        _progression.LevelLose();
        if (!IsLeaving)
            _gateway.Enter(LevelStatus.Retry, "try_again").Forget();
    }

    async Task Leave(LevelStatus status, string source)
    {
        if (!TryEnd())
            return;
        Track("exit", source);
        if (status == LevelStatus.Retry)
            _progression.LevelRetry();
        else
            _progression.LevelExit();
        _progression.LevelLose();
        await _gateway.Enter(status, source);
    }

    void Track(string eventPart, string? source) =>
        _tracker.Track(eventPart, tricksInfo: true, source, _stopWatch.Elapsed, movesInfo: true);

    /// <summary>Returns true only for the first request to end the level.</summary>
    bool TryEnd()
    {
        if (_isOver)
            return false;
        _isOver = true;
        return true;
    }
}
