using Game.Boosters;
using Game.Core;
using Game.Events.LevelModes;
using Game.Quests;
using Game.Tutorials;

namespace Game.Events.StepsLimit;

interface IStepsLevelInfo : ILevelInfo
{
    /// <summary>The number of moves that the player may make.</summary>
    int Steps { get; }
}

interface IStepsLimitModelContext : IDayModeContext
{
    int GroupID { get; }

    /// <summary>The number of the day's levels that are won, which is the index of the one to play.</summary>
    int CurrentGroupLevelIndex { get; }

    /// <summary>The steps that one revive adds.</summary>
    int ReviveSteps { get; }
    int LevelsPerDay { get; }

    /// <summary>The class name of the effect that plays at each counted tap.</summary>
    string StepEffect { get; }

    void OnLevelWin();
}

/// <summary>The game state of a level with a budget of moves.</summary>
sealed class StepsLimitCoreState : LevelModeState
{
    const string TutorialsKey = "StepsLimitTutorials";

    public static void Install(DependencyContainer state)
    {
        BoostersInstaller.InstallScene(state);
        state.Bind<StepsLimitProgression>().Eager();
        state.Bind<StepsLimitGameplayTracker>();
        state.Bind<StepsLimitController>().Eager();
        LevelEndingInstaller.Install<StepsLimitWinLoseManager, StepsLimitReviveController>(state);
        TutorialInstaller.InstallScene(state, TutorialsKey);
    }
}

sealed record StepsLimitStateParams(IStepsLimitModelContext StepsLimitModelContext, GameParams GameParams)
    : LevelModeStateParams(StepsLimitModelContext, GameParams)
{
    public override Task Enter(IGameStateManager states) => states.Enter<StepsLimitCoreState, DefaultTransition>(this);
}

sealed class StepsLimitProgression(StepsLimitStateParams request)
    : DayModeProgression(request.StepsLimitModelContext, DailyQuestLevelType.StepsLimit)
{
    protected override void ReportWin() => request.StepsLimitModelContext.OnLevelWin();
}

sealed class StepsLimitGameplayTracker(StepsLimitStateParams request) : BaseGameplayTracker("steps_limit_")
{
    protected override Properties DescribeLevel() =>
        new()
        {
            { "attempt", Level.Attempt },
            { "layout", Level.LevelInfo?.LayoutId },
            { "group_id", request.StepsLimitModelContext.GroupID },
            { "sl_number", $"StepsLimit_{request.StepsLimitModelContext.DaysFromStart + 1}" },
        };

    protected override void AddMoves(Properties properties)
    {
        base.AddMoves(properties);
        if (Level.Containers > 0)
            properties.Add("target_index", Level.Containers);
    }
}
