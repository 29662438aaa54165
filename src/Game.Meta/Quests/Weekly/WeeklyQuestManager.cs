using Game.Meta.LiveOps;
using Game.Quests;

namespace Game.Meta.Quests;

public sealed class WeeklyQuestManager : FeatureManager<WeeklyQuestModel>, IQuestTaskHandler
{
    public override int Priority => 110;

    public void HandleResult(IQuestResult result)
    {
        for (var i = 0; i < Controllers.Count; i++)
            (Controllers[i].Model as WeeklyQuestModel)?.HandleResult(result);
    }
}

[ActionPriority]
static class WeeklyQuestActionPriorities
{
    public const string WeeklyQuestStart = "WeeklyQuestStart";
    public const string WeeklyQuestReward = "WeeklyQuestReward";
}

/// <summary>Reports the first active weekly quest, whichever one caused the event.</summary>
sealed class WeeklyQuestTracker(WeeklyQuestManager manager) : IQuestTracker
{
    public void TrackComplete(IQuestConfig quest, QuestDifficulty difficulty) =>
        Track("weekly_quest_task_complete", quest, difficulty);

    public void TrackCollect(IQuestConfig quest, QuestDifficulty difficulty) =>
        Track("weekly_quest_points_collect", quest, difficulty);

    /// <param name="threshold">The index of a threshold, which is reported from 1.</param>
    public void Track(string name, string? source = null, string? payload = null, int? threshold = null)
    {
        (string Key, object? Value)[] more = [("threshold", threshold + 1), ("payload", payload), ("source", source)];
        manager.Model?.Track(name, Array.FindAll(more, property => property.Value != null));
    }

    public void Track(string name, IQuestConfig quest, QuestDifficulty difficulty)
    {
        if (manager.Model is not { } model)
            return;
        model.Track(
            name,
            ("quest", quest.AnalyticsId),
            ("target", quest.GetTarget(difficulty)),
            ("difficulty", difficulty),
            ("threshold", model.DailyProgressModel.RewardGrantedIndex + 1),
            ("unclaimed", model.Record.Uncollected.Count())
        );
    }
}

sealed class WeeklyQuestNotificationProducer(WeeklyQuestManager manager)
    : QuestNotificationProducer(WeeklyQuestModel.Source)
{
    protected override (QuestSetRecord, IQuestRewardSettings, QuestProgressModel)? Running =>
        manager.Model is { } model ? (model.Record, model.Config.Settings, model.DailyProgressModel) : null;

    protected override string KeyOf(int id) => $"weeklyquest.notif.{id:00}";
}
