using Game.Events.LevelModes;
using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.StepsLimit;

[ECSupertype("ExtendedStepsLimit")]
sealed class ExtendedStepsLimitConfig : ExtendedFeatureConfig<ExtendedStepsLimitProfile, ExtendedStepsLimitRecord>
{
    [JsonProperty("StepsLimitConfig")]
    public StepsLimitConfig? StepsLimitConfig { get; init; }
    public override FeatureConfig? Feature => StepsLimitConfig;
}

[JsonPolymorph]
sealed class ExtendedStepsLimitRecord(string id) : ExtendedFeatureRecord(id)
{
    [JsonProperty("StepsLimitRecord")]
    public StepsLimitRecord StepsLimitRecord { get; init; } = new();
    public override ProfileRecord Data => StepsLimitRecord;
}

[JsonPolymorph]
sealed class ExtendedStepsLimitProfile : ECProfile<ExtendedStepsLimitRecord>;

sealed class StepsLimitManager : FeatureManager<StepsLimitModel>
{
    public override int Priority => 110;
}

sealed class StepsLimitRecord : DayModeRecord
{
    [JsonProperty("CurrentGroupId"), Count]
    public int CurrentGroupId
    {
        get;
        set => Set(ref field, value);
    }

    /// <inheritdoc cref="IStepsLimitModelContext.CurrentGroupLevelIndex"/>
    [JsonProperty("CurrentGroupLevelIndex"), Count]
    public int CurrentGroupLevelIndex
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The index that the main window last showed as the level to play.</summary>
    [JsonProperty("VisualLevelIndex"), Count]
    public int VisualLevelIndex
    {
        get;
        set => Set(ref field, value);
    }
}

sealed class StepsLimitEvent(string type, StepsLimitModel stepsLimit) : Event(type)
{
    public const string GROUP_CHANGED = "StepsLimitEvent.GROUP_CHANGED";
    public const string RESULTS_LOCKED = "StepsLimitEvent.RESULTS_LOCKED";

    public StepsLimitModel StepsLimit => stepsLimit;
}

[JsonPolymorph]
sealed class RequirementStepsLimitAnyActive : RequirementAnyActive<StepsLimitModel>;

/// <summary>Passes if as many of the day's levels are left as the caller asks for, by default one.</summary>
[JsonPolymorph]
sealed class RequirementStepsLimitAvailableLevels : IRequirement;

sealed class StepsLimitRequirementChecker(StepsLimitManager manager, RequirementChecker checker)
    : RuleRequirementChecker
{
    protected override RequirementRule[] Rules =>
        [
            new(
                typeof(RequirementStepsLimitAvailableLevels),
                _ => AvailableLevels,
                _ => checker.Target,
                _ => AvailableLevels >= (checker.Target ?? 1)
            ),
        ];

    int AvailableLevels =>
        manager.Model is { } model ? Math.Max(0, model.LevelsPerDay - model.CurrentGroupLevelIndex) : 0;
}

sealed class StepsLimitNotificationProducer : DayModeNotifications<StepsLimitModel>
{
    const string UpdateGroup = "steps_limit_update_group";

    public override IReadOnlyList<string> NotificationKeys => [UpdateGroup, "steps_limit_half_duration"];

    protected override long? TimeOf(StepsLimitModel model, string key) =>
        key == UpdateGroup ? model.NextDayTimestamp : HalfDuration(model);
}
