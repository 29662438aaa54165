using Game.Boosters;
using Game.Quests;
using Kernel.Level;
using Kernel.Session;

namespace Game.Core;

/// <summary>
/// Reports a level's outcome to the progression and the quests. Leaving the application counts as a loss unless the
/// player returns.
/// </summary>
public sealed class GameplayProgression(
    IProgressionManager progression,
    IProfileManager profiles,
    LevelModel level,
    GamePlayStopWatch stopWatch,
    HelpersStatistics helpers,
    IQuestTaskDispatcher quests,
    Loop loop
) : IGameplayProgression
{
    [Inject]
    readonly IGameplayTracker _tracker = null!;
    IDeferredAnalyticsEvent? _exit;
    bool _isPlaying,
        _isAway;

    public void LevelStart()
    {
        _isPlaying = true;
        progression.LevelStart();
        quests.DispatchLevelStart(DailyQuestLevelType.Saga, level);
        if (!loop.HasFocus)
            OnPlayerGone();
    }

    public void LevelStarted() => progression.LevelStarted();

    public void LevelWin()
    {
        TakeBackExit(); // The conveyor can finish a level while the window is in the background.
        _isPlaying = false;
        progression.LevelWin(checkGroup: level.Difficulty != Difficulty.Normal);
        quests.DispatchLevelWin(
            DailyQuestLevelType.Saga,
            helpers.HelpersUsedCount,
            level.Difficulty == Difficulty.Hard
        );
    }

    public void LevelLose()
    {
        TakeBackExit();
        _isPlaying = false;
        progression.LevelLose();
        quests.DispatchLevelLoss();
    }

    public void LevelExit() => _isPlaying = false;

    public void LevelRetry() => _isPlaying = false;

    [EventHandler(ApplicationEventSignal.UNFOCUS, priority: 100)]
    void OnPlayerGone()
    {
        if (!_isPlaying)
            return;
        _isAway = true;
        _exit = _tracker.StoreEvent("level_exit", tricksInfo: true, "application", stopWatch.Elapsed, movesInfo: true);
        progression.Deferred(level.Attempt + 1, lose: true);
        profiles.Save();
    }

    [EventHandler(ApplicationEventSignal.FOCUS)]
    void TakeBackExit()
    {
        if (!_isAway)
            return;
        _isAway = false;
        progression.Deferred(level.Attempt, lose: false);
        _tracker.RemoveEvent(_exit);
        _exit = null;
    }
}
