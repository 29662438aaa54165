using Game.Quests;

namespace Game.Meta.Quests;

// The controls of the admin panel.
public sealed partial class WeeklyQuestModel
{
    public override IEnumerable<CheatItem> BuildCheats()
    {
        if (!IsActive || IsDisposed)
            return [];
        var names = config.Settings.Quests.Select(NameOf).ToList();
        var quest = new CheatItem.Dropdown(names, names.FirstOrDefault(""), value => value);
        var difficulty = new CheatItem.Dropdown(
            config.QuestSelectionDifficulties.Select(value => $"{value}"),
            nameof(QuestDifficulty.Easy),
            value => value
        );
        return
        [
            CheatItem.Button.Do("Reset day", UpdateQuests, CheatAction.Hide),
            .. QuestCheats.Points(DailyProgressModel),
            .. QuestCheats.Points(WeeklyProgressModel),
            .. QuestCheats.Completion(record, Dispatcher),
            new CheatItem.GroupH(
                quest,
                difficulty,
                CheatItem.Button.Do(
                    "Replace",
                    () => Replace(quest.Value, Enum.Parse<QuestDifficulty>(difficulty.Value)),
                    CheatAction.Hide
                )
            ),
        ];
    }

    static string NameOf(QuestConfig quest) => quest.Name.Replace("QuestConfig_", "");

    /// <summary>Puts a quest in place of the day's first quest of a difficulty.</summary>
    void Replace(string name, QuestDifficulty difficulty)
    {
        var slot = record.Quests.IndexOf(quest => quest.Difficulty == difficulty);
        if (slot >= 0 && config.Settings.Quests.FirstOrDefault(quest => NameOf(quest) == name) is { } chosen)
        {
            record.ReplaceQuest(slot, new(chosen.Reference, difficulty, record.Quests[slot].FinishTimestamp));
            if (IsUpTimeQuest(record.Quests[slot]))
                record.StartTasks(sessions);
        }
        AnnounceQuests();
    }
}
