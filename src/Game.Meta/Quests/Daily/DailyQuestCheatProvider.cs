namespace Game.Meta.Quests;

sealed class DailyQuestCheatProvider(DailyQuestMetaManager manager, EventDispatcher dispatcher) : ICheatProvider
{
    public int Priority => 100;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "DailyQuest",
                0,
                [
                    CheatItem.Button.Do("Force run", manager.Activate, CheatAction.Hide),
                    CheatItem.Button.Do("Reset day", manager.UpdateQuests, CheatAction.Hide),
                    new CheatItem.GroupH(new CheatItem.Text("Choose day"), new CheatItem.Input(Day, ChooseDay)),
                    .. QuestCheats.Points(manager.Bar),
                    .. QuestCheats.Completion(manager.Profile, dispatcher),
                ]
            ),
        ];

    string Day => $"{QuestDay.Today - manager.Profile.ActivationDay + 1}";

    (CheatAction, string) ChooseDay(string text)
    {
        if (int.TryParse(text, out var day))
        {
            manager.Profile.ActivationDay = QuestDay.Today - day + 1;
            manager.UpdateQuests();
        }
        return (CheatAction.Hide, Day);
    }
}
