using Engine.Graphics;
using Game.Meta.Quests;
using Game.Quests;

namespace Game.Meta.Tests.Quests;

/// <summary>What the tests of both quest features do with the game.</summary>
static class QuestGame
{
    /// <summary>Creates a game whose only campaign is the weekly quest. Its clock starts on a Monday at 09:00 UTC.</summary>
    public static EventGame Create(Action<DependencyContainer>? install = null) =>
        new(typeof(WeeklyQuestModel), """{"Type": "WeeklyQuest"}""", install);

    extension(EventGame game)
    {
        public DailyQuestMetaManager Daily => game.Player.Get<DailyQuestMetaManager>();
        public WeeklyQuestModel Weekly => (WeeklyQuestModel)game.Model!;

        public void Send(IQuestResult result) => game.Host.Get<IQuestTaskDispatcher>().DispatchResult(result);

        public int Shown<T>() => game.Windows.OfType<T>().Count();

        public void Open<TWidget>()
            where TWidget : QuestWidget
        {
            game.Host.Step(30);
            game.Host.Click(game.Host.Find<TWidget>());
            game.WaitForWindow();
        }

        public bool Reads(string words) => game.Host.FindAll<Label>().Exists(label => label.Words == words);
    }

    public static void Finish(this QuestSetRecord record, params IEnumerable<int> slots)
    {
        foreach (var slot in slots)
            record.Quests[slot].Complete = true;
    }

    public static string[] Names(this QuestSetRecord record) =>
        [.. record.Quests.Select(quest => $"{quest.Reference}".Replace("quest.", ""))];
}
