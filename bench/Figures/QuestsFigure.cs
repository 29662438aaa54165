using Game.Meta.Quests;

namespace Bench.Figures;

/// <summary>Measures what the quests add to a move. Only a move that removes a container reaches them.</summary>
sealed class QuestsFigure : Figure
{
    public override void Measure()
    {
        var bench = new SessionBench();
        bench.SetUpStopped();
        ReportCost("one move, which no quest hears of", bench.Move);
        bench.CleanUp();

        MeasureCounters("counters of a removing move, no quests", level: 3);
        MeasureCounters("counters of a removing move, both features", level: 54);
    }

    static void MeasureCounters(string what, int level)
    {
        using var game = new EventGame(typeof(WeeklyQuestModel), """{"Type": "WeeklyQuest"}""");
        game.StartAtHome(level).CloseWindows();
        if (game.Model!.IsActive != level >= 54)
            throw new InvalidOperationException("The weekly quest is not in the expected state");
        game.Player.EnterLevel();
        var dispatcher = game.Host.Get<EventDispatcher>();

        // With a count of 0, the quests never finish and keep counting.
        ReportCost(what, () =>
        {
            dispatcher.Dispatch(new EventCounterEvent("Core.ContainersRemove", 0));
            dispatcher.Dispatch(new EventCounterEvent("Core.BlocksRemove", 0));
        });
    }
}
