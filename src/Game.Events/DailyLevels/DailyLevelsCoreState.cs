using System.Diagnostics.CodeAnalysis;
using Game.Boosters;
using Game.Core;
using Game.Events.LevelModes;
using Game.Quests;

namespace Game.Events.DailyLevels;

interface IDailyLevelModelContext : IDayModeContext
{
    /// <summary>The player's place on the day's board, or 0 without a board.</summary>
    int PlayerActualPlace { get; }

    /// <summary>Gets the player's row for the win screen, while the mode is active.</summary>
    bool TryGetPlaceholderInjection([NotNullWhen(true)] out IUIModuleInjection? injection);

    /// <param name="time">Whole seconds of play.</param>
    void OnLevelWin(int time);
}

/// <summary>The game state of the day's race against the clock.</summary>
sealed class DailyLevelsCoreState : LevelModeState
{
    public static void Install(DependencyContainer state)
    {
        BoostersInstaller.InstallScene(state);
        state.Bind<DailyLevelsProgression>().Eager();
        state.Bind<DailyLevelsGameplayTracker>();
        LevelEndingInstaller.Install<DailyLevelsWinLoseManager, ReviveController>(state);
    }
}

sealed record DailyLevelsStateParams(IDailyLevelModelContext DailyLevelModelContext, GameParams GameParams)
    : LevelModeStateParams(DailyLevelModelContext, GameParams)
{
    public override Task Enter(IGameStateManager states) => states.Enter<DailyLevelsCoreState, DefaultTransition>(this);
}

sealed class DailyLevelsProgression(DailyLevelsStateParams request)
    : DayModeProgression(request.DailyLevelModelContext, DailyQuestLevelType.DailyLevels)
{
    protected override void ReportWin()
    {
        request.DailyLevelModelContext.OnLevelWin((int)StopWatch.Elapsed);
        request.DailyLevelModelContext.SetRestartLevelTime();
    }
}

sealed class DailyLevelsWinLoseManager(DailyLevelsStateParams request)
    : DayModeWinLoseManager(request.DailyLevelModelContext)
{
    public const string WinSource = "dailylevel_win";

    protected override string RewardWinSource => WinSource;
}

sealed class DailyLevelsGameplayTracker(DailyLevelsStateParams request) : BaseGameplayTracker("daily_level_")
{
    protected override Properties DescribeLevel() =>
        new()
        {
            { "attempt", Level.Attempt },
            { "loop", Level.Loop ? 1 : 0 },
            { "layout", Level.LevelInfo?.LayoutId },
            { "dl_number", $"DailyLevel_{request.DailyLevelModelContext.DaysFromStart + 1}" },
            { "layout_version", Level.LevelData.Version },
            { "speed_up", Speed.SpeedIdx > 0 },
            { "speed", Speed.SpeedIdx + 1 },
            { "place", request.DailyLevelModelContext.PlayerActualPlace },
        };

    protected override void AddMoves(Properties properties) { }
}
