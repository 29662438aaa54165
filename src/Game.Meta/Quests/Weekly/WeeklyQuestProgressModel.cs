using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>The day's or the week's bar of the weekly quest.</summary>
sealed class WeeklyQuestProgressModel(
    WeeklyQuestProgressSettings config,
    WeeklyQuestProgressRecord record,
    WeeklyQuestTracker tracker,
    IQuestTaskDispatcher quests,
    ItemManager items,
    RewardManager rewards
)
    : QuestProgressModel(
        WeeklyQuestModel.Source,
        ("weeklyquest.reward.header", "rewardScreen.weeklyquest.reward.left", "weeklyquest.reward.tap"),
        items,
        rewards
    )
{
    public override IReadOnlyList<ThresholdData> RewardThresholds => config.RewardThresholds;
    public override ItemReference PointItem => config.PointItem;
    public override int PointsCap => config.PointsCap;

    public override int ProgressLastValue
    {
        get => record.LastValue;
        set => record.LastValue = value;
    }

    public override int RewardGrantedIndex
    {
        get => record.RewardGrantedIndex;
        protected set => record.RewardGrantedIndex = value;
    }

    protected override void Track(string grantSource, string payload, int? index) =>
        tracker.Track($"weekly_quest_{config.AnalyticsName}_reward", grantSource, payload, index);

    protected override void OnCompleted() =>
        quests.DispatchResult(new BingoWeeklyQuestCompleteTaskResult(config.AnalyticsName));
}

/// <summary>Keeps the two point items in the campaign's record, and out of the item analytics.</summary>
sealed class WeeklyQuestPointProvider(WeeklyQuestModel model) : AbstractItemProvider, IEventListener
{
    public override IEnumerable<ItemReference> Items =>
        [model.Config.DailyProgressSettings.PointItem, model.Config.WeeklyProgressSettings.PointItem];

    public override IEnumerable<ItemReference> Consumable => Items;
    public override IEnumerable<ItemReference> Untracked => Items;
    public bool IsListenerKilled => model.IsDisposed;

    protected override ItemProfile Profile => model.Record.ItemProfile;
}
