/*
 * Times the same one-wand transaction in two games, one where the bingo model has no cells and one
 * where it has 81, so that the difference shows what the board costs. Each run rewrites the bingo
 * config in the calendar's folder before the game starts.
 */
using Game.Events.Bingo;
using Game.Items;
using Newtonsoft.Json.Linq;

namespace Bench.Figures;

/// <summary>Measures a transaction, whose packs are offered to every cell of a running board.</summary>
sealed class BingoFigure : Figure
{
    const int Size = 9;
    const string ConfigFile = "Bingo/BingoConfig.json";

    public override void Measure()
    {
        MeasureTransaction("a transaction without a board", level: 55, cells: 0);
        MeasureTransaction($"a transaction with a board of {Size} x {Size}", level: 56, cells: Size * Size);
    }

    static void MeasureTransaction(string what, int level, int cells)
    {
        using var game = new EventGame(typeof(BingoModel), """{"Type": "Bingo", "Start": 0, "Every": 14, "Days": 5}""");
        var root = (JObject)Json.Parse(File.ReadAllText(Path.Combine(game.Calendar.Folder, ConfigFile)));
        var quests = root["BingoConfig"]!["Quests"]!.ToList();
        // Goes round the configured quests until all 81 cells have one, each with the same target
        // of 999.
        var board = Enumerable
            .Range(0, Size * Size)
            .Select(i => new { Quest = quests[i % quests.Count]["Name"], Target = 999 });
        root["BingoConfig"]!["Presets"] = new JArray(JObject.FromObject(new { BoardSize = Size, Cells = board }));
        game.Calendar.Write(ConfigFile, root.ToString());
        game.StartAtHome(level).CloseWindows();
        // Guards the comparison: a level that does not bring the expected cells would yield a
        // figure for the wrong case.
        if (((BingoModel)game.Model!).Cells.Count != cells)
            throw new InvalidOperationException("The board is not in the expected state");

        var items = game.Host.Get<ItemManager>();
        var transaction = new Transaction(TransactionType.Void, new ConsumablePack(GameItems.Wand, 1), "bench");
        ReportCost(what, () => items.Apply(transaction));
    }
}
