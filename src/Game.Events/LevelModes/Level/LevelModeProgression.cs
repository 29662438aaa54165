using Game.Boosters;
using Game.Quests;
using Kernel.Level;
using Kernel.Session;

namespace Game.Events.LevelModes;

/// <summary>Reports a level's start and end to its mode. The player's level progression is not involved.</summary>
abstract class LevelModeProgression : IGameplayProgression
{
    [Inject]
    protected readonly LevelModel Level = null!;

    [Inject]
    protected readonly GamePlayStopWatch StopWatch = null!;

    [Inject]
    readonly LevelModeStateContext _context = null!;

    [Inject]
    readonly IProfileManager _profiles = null!;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IGameplayTracker _tracker = null!;

    IDeferredAnalyticsEvent? _exit;
    bool _isPlaying;

    public virtual void LevelStart()
    {
        _isPlaying = true;
        _context.Mode.OnLevelStart(Level.LevelID);
        if (!_loop.HasFocus)
            OnPlayerGone();
    }

    public void LevelStarted() { }

    public virtual void LevelWin() => Finish();

    public virtual void LevelLose() => Finish();

    public virtual void LevelExit() => _isPlaying = false;

    public void LevelRetry() => _isPlaying = false;

    /// <summary>Called before the profile is saved, when the player leaves the application during play.</summary>
    protected virtual void OnInterrupted() { }

    /// <summary>Ends the try with a result, so that leaving the application is no longer reported as its exit.</summary>
    void Finish()
    {
        TakeBackExit(); // The conveyor can finish a level while the window is in the background.
        _isPlaying = false;
    }

    [EventHandler(ApplicationEventSignal.UNFOCUS, priority: 100)]
    void OnPlayerGone()
    {
        if (!_isPlaying)
            return;
        OnInterrupted();
        _exit = _tracker.StoreEvent("level_exit", tricksInfo: true, "application", StopWatch.Elapsed, movesInfo: true);
        _profiles.Save();
    }

    [EventHandler(ApplicationEventSignal.FOCUS)]
    void TakeBackExit()
    {
        _tracker.RemoveEvent(_exit);
        _exit = null;
    }
}

/// <summary>Also reports to the quests, and starts the restart cooldown when a try ends without a win.</summary>
abstract class DayModeProgression(IDayModeContext mode, DailyQuestLevelType type) : LevelModeProgression
{
    [Inject]
    readonly IQuestTaskDispatcher _quests = null!;

    [Inject]
    readonly HelpersStatistics _helpers = null!;

    public override void LevelStart()
    {
        base.LevelStart();
        _quests.DispatchLevelStart(type, Level);
    }

    public override void LevelWin()
    {
        base.LevelWin();
        ReportWin();
        _quests.DispatchLevelWin(type, _helpers.HelpersUsedCount, false);
    }

    public override void LevelLose()
    {
        base.LevelLose();
        mode.SetRestartLevelTime();
        _quests.DispatchLevelLoss();
    }

    public override void LevelExit()
    {
        base.LevelExit();
        mode.SetRestartLevelTime();
    }

    protected abstract void ReportWin();

    protected override void OnInterrupted() => mode.SetRestartLevelTime();
}
