using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Meta.Quests;

/// <summary>The saved weekly quest. A slot that could not be filled holds a quest without a reference.</summary>
[JsonPolymorph]
public sealed class WeeklyQuestRecord : QuestSetRecord
{
    /// <summary>The week of the current quests. The week of the activation is 1.</summary>
    [JsonProperty("CurrentWeek")]
    public int CurrentWeek
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The paid refreshes of this week.</summary>
    [JsonProperty("RefreshCount")]
    public int RefreshCount
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The balances of the two point items.</summary>
    [JsonProperty("ItemProfile")]
    public ItemProfile ItemProfile { get; init; } = new();

    [JsonProperty("WeeklyProgressRecord")]
    public WeeklyQuestProgressRecord WeeklyProgressRecord { get; init; } = new();

    [JsonProperty("DailyProgressRecord")]
    public WeeklyQuestProgressRecord DailyProgressRecord { get; init; } = new();
}

[JsonPolymorph]
public sealed class WeeklyQuestProgressRecord : ProfileRecord
{
    /// <inheritdoc cref="QuestProgressModel.RewardGrantedIndex"/>
    [JsonProperty("RewardGrantedIndex")]
    public int RewardGrantedIndex
    {
        get;
        set => Set(ref field, Math.Max(0, value));
    }

    /// <inheritdoc cref="QuestProgressModel.ProgressLastValue"/>
    [JsonProperty("LastValue")]
    public int LastValue
    {
        get;
        set => Set(ref field, value);
    }
}

[ECSupertype("ExtendedWeeklyQuest")]
sealed class ExtendedWeeklyQuestConfig : ExtendedFeatureConfig<ExtendedWeeklyQuestProfile, ExtendedWeeklyQuestRecord>
{
    [JsonProperty("WeeklyQuestConfig")]
    public WeeklyQuestConfig? WeeklyQuestConfig { get; init; }

    public override FeatureConfig? Feature => WeeklyQuestConfig;
}

[JsonPolymorph]
sealed class ExtendedWeeklyQuestRecord(string id) : ExtendedFeatureRecord(id)
{
    [JsonProperty("WeeklyQuestRecord")]
    public WeeklyQuestRecord WeeklyQuestRecord { get; init; } = new();

    public override ProfileRecord Data => WeeklyQuestRecord;
}

[JsonPolymorph]
sealed class ExtendedWeeklyQuestProfile : ECProfile<ExtendedWeeklyQuestRecord>;
