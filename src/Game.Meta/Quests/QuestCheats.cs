using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>The admin controls that daily and weekly quests share.</summary>
static class QuestCheats
{
    public static CheatItem[] Points(QuestProgressModel bar) =>
        [
            new CheatItem.Text(bar.PointItem.AssetName.EscapePrefix('_', 2) ?? ""),
            new CheatItem.GroupH(
                new CheatItem.IncrementInt(
                    bar.GetPoints(),
                    value => bar.SetPoints(value, TransactionSource.ADMIN),
                    1,
                    5
                )
            ),
        ];

    public static CheatItem[] Completion(QuestSetRecord record, EventDispatcher dispatcher)
    {
        var open = record.Quests.FindAllIndexes(quest => !quest.Complete).ConvertAll(index => $"{index + 1}");
        var position = new CheatItem.Dropdown(open, open.FirstOrDefault("1"), value => value);
        return
        [
            new CheatItem.GroupH(
                position,
                CheatItem.Button.Do("Complete", () =>
                    Complete(record.Quests.Skip(int.Parse(position.Value) - 1).Take(1))
                )
            ),
            CheatItem.Button.Do("Complete All Quests", () => Complete(record.Quests)),
        ];

        void Complete(IEnumerable<QuestRecord> quests)
        {
            foreach (var quest in quests.Where(quest => quest.Reference is not null))
                quest.Complete = true;
            dispatcher.Dispatch(new DailyQuestEvent(DailyQuestEvent.QUEST_COMPLETED));
        }
    }
}
