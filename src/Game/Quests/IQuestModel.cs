namespace Game.Quests;

/// <summary>One quest in progress.</summary>
public interface IQuestModel
{
    IQuestConfig QuestConfig { get; }
    bool IsCompleted { get; }
    bool IsCollected { get; }

    /// <summary>Whether there is progress that the player has not seen.</summary>
    bool IsDirty { get; }

    int GetProgress();
    int GetTarget();
    QuestDifficulty GetDifficulty();
    int GetLastProgress();

    /// <summary>Marks the current progress as seen.</summary>
    void SaveLastProgress();

    void Initialize(IQuestConfig config, IQuestRecord? record, IQuestTracker tracker);

    /// <summary>Returns <c>false</c> if the quest is complete, has expired, or counts other results.</summary>
    bool TryApply(IQuestResult result);

    /// <summary>Marks the quest as collected. The caller checks completion and grants the reward.</summary>
    void Collect();
}
