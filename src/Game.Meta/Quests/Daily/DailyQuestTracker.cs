using Game.Quests;

namespace Game.Meta.Quests;

sealed class DailyQuestTracker(QMX qmx, IProfileManager profiles) : IQuestTracker
{
    DailyQuestProfile Profile => profiles.Get<DailyQuestProfile>();

    public void TrackComplete(IQuestConfig quest, QuestDifficulty difficulty) =>
        Track("daily_quest_complete", quest, difficulty);

    public void TrackCollect(IQuestConfig quest, QuestDifficulty difficulty) =>
        Track("daily_quest_collect", quest, difficulty);

    public void Track(string name, IQuestConfig quest, QuestDifficulty difficulty) =>
        qmx.LogEvent(
            name,
            new()
            {
                { "day", Profile.Day },
                { "quest", quest.AnalyticsId },
                { "target", quest.GetTarget(difficulty) },
                { "difficulty", difficulty },
                { "threshold", Profile.DailyRewardGrantedIndex },
                { "unclaimed", Profile.Uncollected.Count() },
            }
        );

    public void Track(string name, string source, string? payload = null) =>
        qmx.LogEvent(
            name,
            new EventFields
            {
                { "day", Profile.Day },
                { "threshold", Profile.DailyRewardGrantedIndex },
                { "unclaimed", Profile.Uncollected.Count() },
                { "payload", payload! },
                { "source", source },
            }.Cleanup()
        );
}
