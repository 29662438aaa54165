using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>One draw of quests. It offers only quests whose requirement passes, and replaces none by a chosen one.</summary>
/// <param name="logTag">The name of the feature.</param>
/// <param name="finish">The finish time of the new quests, in local seconds.</param>
sealed class QuestDraw(
    string logTag,
    RequirementChecker checker,
    Func<QuestReference, QuestConfig?> getQuest,
    long finish
)
{
    /// <summary>The quests that cannot be drawn as replacements.</summary>
    public HashSet<QuestReference> Chosen { get; } = [];

    /// <summary>Returns a new record, or <c>null</c> if the quest has no definition or cannot be done now.</summary>
    public QuestRecord? TryCreate(QuestReference? reference, QuestDifficulty difficulty)
    {
        if (reference is null || getQuest(reference) is not { Task: { } task } config)
        {
            Log.Warning($"[{logTag}] The quest '{reference}' has no definition and is skipped");
            return null;
        }
        return checker.Check(task.Requirement, config.GetTarget(difficulty))
            ? new(reference, difficulty, finish)
            : null;
    }

    /// <summary>Tries each candidate once, from a random one on, and chooses the first that can be done.</summary>
    public QuestRecord? TryReplace(IReadOnlyList<QuestReference> candidates, QuestDifficulty difficulty)
    {
        var start = candidates.Count > 0 ? SharedRandom.Range(0, candidates.Count) : 0;
        for (var i = 0; i < candidates.Count; i++)
        {
            var reference = candidates[(start + i) % candidates.Count];
            if (Chosen.Contains(reference) || TryCreate(reference, difficulty) is not { } record)
                continue;
            Chosen.Add(reference);
            return record;
        }
        return null;
    }
}
