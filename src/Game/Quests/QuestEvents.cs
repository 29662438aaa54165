namespace Game.Quests;

public sealed class DailyQuestEvent(string type) : Event(type)
{
    public const string QUEST_COMPLETED = "DailyQuestEvent.QUEST_COMPLETED";
    public const string QUESTS_UPDATED = "DailyQuestEvent.QUESTS_UPDATED";
    public const string QUEST_COLLECTED = "DailyQuestEvent.QUEST_COLLECTED";
}

/// <summary>Asks play-time tasks to catch up before a window shows them.</summary>
/// <param name="startTimestamp">When the tasks began.</param>
public sealed class QuestUpTimeEvent(string type, long startTimestamp) : Event(type)
{
    public const string UPDATE = "QuestUpTimeEvent.UPDATE";

    public long StartTimestamp => startTimestamp;
}
