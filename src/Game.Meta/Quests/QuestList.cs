using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>The live models of a day's quests, in the order of their records.</summary>
/// <param name="logTag">The name of the feature.</param>
sealed class QuestList(string logTag, DependencyContainer services, IQuestTracker tracker)
{
    readonly HashSet<QuestReference> _reported = [];
    IQuestModel[] _quests = [];

    public IReadOnlyList<IQuestModel> Quests => _quests;

    /// <summary>Creates a model for each record. Records without a definition are skipped.</summary>
    public void Rebuild(IEnumerable<QuestRecord> records, Func<QuestReference, QuestConfig?> getQuest)
    {
        var quests = new List<IQuestModel>();
        foreach (var record in records)
        {
            if (record.Reference is not { AssetGUID.Length: > 0 } reference)
                continue;
            if (getQuest(reference) is { Task: { } task } config)
            {
                var quest = (IQuestModel)services.Create(task.ModelType);
                quest.Initialize(config, record, tracker);
                quests.Add(quest);
            }
            else if (_reported.Add(reference))
                Log.Warning($"[{logTag}] The saved quest '{reference}' has no definition and is skipped");
        }
        _quests = [.. quests];
    }

    public void HandleResult(IQuestResult result)
    {
        foreach (var quest in _quests)
            quest.TryApply(result);
    }
}
