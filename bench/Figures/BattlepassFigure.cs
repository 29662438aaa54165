using System.Diagnostics;
using Engine.Graphics;
using Game.Competitions.Battlepass;
using Newtonsoft.Json.Linq;

namespace Bench.Figures;

/// <summary>Measures the main screen of a pass with 100 levels, without drawing.</summary>
sealed class BattlepassFigure : Figure
{
    const int Levels = 100;
    const string ConfigFile = "BattlepassGlobal/BattlepassGlobalConfig.json";

    public override void Measure()
    {
        using var game = new EventGame(
            typeof(BattlepassGlobalModel),
            """{"Type": "BattlepassGlobal", "Start": 0, "Every": 28, "Days": 28}"""
        );
        game.Calendar.Write(ConfigFile, Lengthen(File.ReadAllText(Path.Combine(game.Calendar.Folder, ConfigFile))));
        game.StartAtHome(30).CloseWindows();
        var pass = (BattlepassGlobalModel)game.Model!;
        pass.Record.DisplayTimestamp = TimeMachine.NowUnixSeconds();
        pass.Activate();

        Report($"pass of {Levels} levels: opening, the first time", Open(), "ms", 50, 1);
        game.CloseWindows();
        Report($"pass of {Levels} levels: opening again", Open(), "ms", 16, 1);
        game.Host.Step(120);
        var scroll = game.Host.Find<RecyclingList<BattlepassLineItemView>>().Scroll;
        Report($"pass of {Levels} levels: a step of scrolling", MedianMilliseconds(150, Scroll), "ms", 3, 2);

        double Open()
        {
            var watch = Stopwatch.StartNew();
            var screen = pass.Show("bench");
            game.Host.Until(() => screen.ShowInitiation.IsDone);
            game.Host.Step();
            return watch.Elapsed.TotalMilliseconds;
        }

        void Scroll()
        {
            scroll.Offset += 60;
            game.Host.Step();
        }
    }

    static string Lengthen(string text)
    {
        var config = Json.Parse(text);
        var ladder = config.SelectToken("BattlepassConfig.Balance.Segmentation[0].Config")!;
        ladder["Levels"] = new JArray(Enumerable.Range(0, Levels).Select(level => level * 10));
        foreach (var line in ladder["Lines"]!)
        {
            var shipped = (JArray)line["Levels"]!;
            line["Levels"] = new JArray(Enumerable.Range(0, Levels).Select(level => shipped[level % shipped.Count]));
        }
        return config.ToString();
    }
}
