using Game.Meta.LiveOps;
using Game.Quests;
using Newtonsoft.Json;

namespace Game.Events.Bingo;

/// <summary>A task that counts the results of one class, and needs no model of its own.</summary>
abstract class BingoCountingTaskConfig<TResult> : QuestTaskConfig
    where TResult : IQuestResult
{
    public override Type ModelType => typeof(Model);

    protected virtual bool Counts(TResult result) => true;

    sealed class Model : QuestModel<TResult, BingoCountingTaskConfig<TResult>>
    {
        protected override void Apply(TResult result)
        {
            if (TaskConfig!.Counts(result))
                Record.Progress++;
        }
    }
}

[JsonPolymorph]
sealed class BingoCompleteBingoQuestsTaskConfig : BingoCountingTaskConfig<BingoCompleteBingoQuestsTaskResult>;

[JsonPolymorph]
sealed class BingoDailyRewardsCompleteTaskConfig : BingoCountingTaskConfig<BingoDailyRewardsCompleteTaskResult>;

[JsonPolymorph]
sealed class BingoMetaCollectionGeneratorClaimTaskConfig
    : BingoCountingTaskConfig<BingoMetaCollectionGeneratorClaimTaskResult>;

[JsonPolymorph]
sealed class BingoMetaObjectsCompleteTaskConfig : BingoCountingTaskConfig<BingoMetaObjectsCompleteTaskResult>;

[JsonPolymorph]
sealed class BingoRewardBoxRevealTaskConfig : BingoCountingTaskConfig<BingoRewardBoxRevealTaskResult>;

[JsonPolymorph]
sealed class BingoLiveopsCompleteTaskConfig : BingoCountingTaskConfig<BingoLiveopsCompleteTaskResult>
{
    /// <summary>The class name of the event's model, such as "FlasksModel".</summary>
    [JsonProperty("LiveopsType"), Names(typeof(CampaignFeatureModel))]
    public string LiveopsType { get; init; } = "";

    protected override bool Counts(BingoLiveopsCompleteTaskResult result) => result.LiveopsType == LiveopsType;
}

[JsonPolymorph]
sealed class BingoWeeklyQuestCompleteTaskConfig : BingoCountingTaskConfig<BingoWeeklyQuestCompleteTaskResult>
{
    /// <summary>The analytics name of the weekly quest's bar.</summary>
    [JsonProperty("RewardsLine")]
    public string RewardsLine { get; init; } = "";

    protected override bool Counts(BingoWeeklyQuestCompleteTaskResult result) => result.RewardsLine == RewardsLine;
}
