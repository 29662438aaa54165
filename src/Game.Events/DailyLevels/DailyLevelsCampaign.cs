using Game.Competitions.Leaderboards;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.DailyLevels;

[ECSupertype("ExtendedDailyLevels")]
sealed class ExtendedDailyLevelsConfig : ExtendedFeatureConfig<ExtendedDailyLevelsProfile, ExtendedDailyLevelsRecord>
{
    [JsonProperty("DailyLevelsConfig")]
    public DailyLevelsConfig? DailyLevelsConfig { get; init; }
    public override FeatureConfig? Feature => DailyLevelsConfig;
}

[JsonPolymorph]
sealed class ExtendedDailyLevelsRecord(string id) : ExtendedFeatureRecord(id)
{
    [JsonProperty("DailyLevelsRecord")]
    public DailyLevelsRecord DailyLevelsRecord { get; init; } = new();
    public override ProfileRecord Data => DailyLevelsRecord;
}

[JsonPolymorph]
sealed class ExtendedDailyLevelsProfile : ECProfile<ExtendedDailyLevelsRecord>;

sealed class DailyLevelsManager : FeatureManager<DailyLevelsModel>
{
    public override int Priority => 110;
}

sealed class DailyLevelsRecord : DayModeRecord
{
    [JsonProperty("CurrentLevelID"), Count]
    public int CurrentLevelID
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The day's board, with its bots.</summary>
    [JsonProperty("LeaderboardRecord")]
    public LeaderboardRecord? LeaderboardRecord
    {
        get;
        set => Set(ref field, value);
    }
}

sealed class DailyLevelsEvent(string type, DailyLevelsModel dailyLevels) : Event(type)
{
    public const string LEVEL_CHANGED = "DailyLevelsEvent.LEVEL_CHANGED";
    public const string RESULTS_LOCKED = "DailyLevelsEvent.RESULTS_LOCKED";

    public DailyLevelsModel DailyLevels => dailyLevels;
}

[JsonPolymorph]
sealed class RequirementDailyLevelsAnyActive : RequirementAnyActive<DailyLevelsModel>;

sealed class DailyLevelsNotificationProducer : DayModeNotifications<DailyLevelsModel>
{
    const string UpdateLevel = "daily_levels_update_level",
        Half = "daily_levels_half_duration";

    public override IReadOnlyList<string> NotificationKeys => [UpdateLevel, Half, "daily_levels_win"];

    protected override long? TimeOf(DailyLevelsModel model, string key) =>
        key switch
        {
            UpdateLevel => model.NextDayTimestamp,
            Half => HalfDuration(model),
            _ => model.PlayerActualScore < model.CurrentLevel.Time ? model.ResultLockTimestamp : null,
        };
}
