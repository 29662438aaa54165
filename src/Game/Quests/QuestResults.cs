using Kernel.Level;
using Newtonsoft.Json;

namespace Game.Quests;

/// <summary>The player has started a level.</summary>
[JsonPolymorph]
public sealed class DailyQuestLevelPlayTaskResult(
    DailyQuestLevelType levelType,
    IEnumerable<string>? levelMechanics = null
) : IQuestResult
{
    public DailyQuestLevelType LevelType => levelType;
    public IReadOnlySet<string> LevelMechanics { get; } = new HashSet<string>(levelMechanics ?? []);
}

/// <summary>The player has won a level.</summary>
/// <param name="IsLevelHard">Whether the level is hard. Super-hard and bonus levels are not.</param>
[JsonPolymorph]
public sealed record DailyQuestLevelCompletedTaskResult(
    DailyQuestLevelType LevelType,
    int HelpersUsedCount,
    bool IsLevelHard
) : IQuestResult;

/// <summary>The player has won or lost a level. For a win it follows <see cref="DailyQuestLevelCompletedTaskResult"/>.</summary>
[JsonPolymorph]
public sealed record DailyQuestLevelWinStreakTaskResult(bool IsWin) : IQuestResult;

/// <summary>The player has received an item.</summary>
[JsonPolymorph]
public sealed record DailyQuestEarnItemTaskResult(ConsumablePack Pack) : IQuestResult;

/// <summary>The player has spent an item, or used one for free.</summary>
/// <param name="Pack">The item with a negative amount.</param>
[JsonPolymorph]
public sealed record DailyQuestSpendItemTaskResult(ConsumablePack Pack) : IQuestResult;

/// <summary>An <see cref="EventCounterEvent"/> was raised.</summary>
[JsonPolymorph]
public sealed record DailyQuestEventCounterTaskResult(string EventName, int Value) : IQuestResult;

/// <param name="Value">The seconds of play since the quests were drawn.</param>
[JsonPolymorph]
public sealed record DailyQuestGameUptimeTaskResult(long Value) : IQuestResult;

/// <summary>The player has earned the reward of an advert.</summary>
[JsonPolymorph]
public sealed record DailyQuestWatchAdTaskResult : IQuestResult;

/// <summary>The player has joined an event. No feature sends it.</summary>
[JsonPolymorph]
public sealed record DailyQuestJoinEventTaskResult : IQuestResult;

/// <summary>A bar of the weekly quest has granted its last threshold.</summary>
/// <param name="RewardsLine">The bar's analytics name.</param>
[JsonPolymorph]
public sealed record BingoWeeklyQuestCompleteTaskResult([property: JsonProperty("RewardsLine")] string RewardsLine)
    : IQuestResult;

/// <summary>The results that every level mode sends.</summary>
public static class QuestLevelResults
{
    extension(IQuestTaskDispatcher quests)
    {
        public void DispatchLevelStart(DailyQuestLevelType type, LevelModel level) =>
            quests.DispatchResult(new DailyQuestLevelPlayTaskResult(type, LevelMechanicsResolver.GetMechanics(level)));

        public void DispatchLevelWin(DailyQuestLevelType type, int helpersUsedCount, bool isLevelHard = false)
        {
            quests.DispatchResult(new DailyQuestLevelCompletedTaskResult(type, helpersUsedCount, isLevelHard));
            quests.DispatchResult(new DailyQuestLevelWinStreakTaskResult(IsWin: true));
        }

        public void DispatchLevelLoss() => quests.DispatchResult(new DailyQuestLevelWinStreakTaskResult(IsWin: false));
    }
}
