/*
 * Measures the battle pass screen on a ladder stretched to 100 levels, in two ways.
 * BattlepassFigure steps a host itself and times opening the screen, opening it again and
 * scrolling it, while BattlepassFrameFigure plays the same content in a window and lets a frame
 * meter record the frames. Both take the event row from Seasons and call Lengthen before the game
 * starts, as the ladder is changed in the calendar's files and not in the running game.
 */
using System.Diagnostics;
using Engine.Desktop;
using Engine.Graphics;
using Game.Competitions.Battlepass;
using Newtonsoft.Json.Linq;

namespace Bench.Figures;

/// <summary>Measures the main screen of a pass with 100 levels, without drawing.</summary>
sealed class BattlepassFigure : Figure
{
    public const int Levels = 100;
    public const string Seasons = """{"Type": "BattlepassGlobal", "Start": 0, "Every": 28, "Days": 28}""";
    const string ConfigFile = "BattlepassGlobal/BattlepassGlobalConfig.json";

    public override void Measure()
    {
        using var game = new EventGame(typeof(BattlepassGlobalModel), Seasons);
        Lengthen(game.Calendar);
        game.StartAtHome(30).CloseWindows();
        var pass = (BattlepassGlobalModel)game.Model!;
        pass.Record.DisplayTimestamp = TimeMachine.NowUnixSeconds();
        pass.Activate();

        Report($"pass of {Levels} levels: opening, the first time", Open(), "ms", 50, 1);
        game.CloseWindows();
        Report($"pass of {Levels} levels: opening again", Open(), "ms", 16, 1);
        // Lets the reopened screen run on for 120 untimed steps, so that what is left of the
        // opening does not fall into the scrolling figure.
        game.Host.Step(120);
        var scroll = game.Host.Find<RecyclingList<BattlepassLineItemView>>().Scroll;
        Report($"pass of {Levels} levels: a step of scrolling", MedianMilliseconds(150, Scroll), "ms", 3, 2);

        // Steps frames until the screen reports its showing as done, plus one more, so the time
        // covers the work of all those frames and not just the call to Show.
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

    public static void Lengthen(TestCalendar calendar)
    {
        var config = Json.Parse(File.ReadAllText(Path.Combine(calendar.Folder, ConfigFile)));
        var ladder = config.SelectToken("BattlepassConfig.Balance.Segmentation[0].Config")!;
        ladder["Levels"] = new JArray(Enumerable.Range(0, Levels).Select(level => level * 10));
        foreach (var line in ladder["Lines"]!)
        {
            var shipped = (JArray)line["Levels"]!;
            // Repeats the shipped values in order until there are 100: with 30 shipped, index 30
            // gets the first one again. An empty list would fail here with a division by zero.
            line["Levels"] = new JArray(Enumerable.Range(0, Levels).Select(level => shipped[level % shipped.Count]));
        }
        calendar.Write(ConfigFile, config.ToString());
    }
}

/// <summary>Measures uncapped frames of the same screen while it scrolls from end to end.</summary>
sealed class BattlepassFrameFigure : Figure
{
    const int Frames = 900,
        PixelsPerFrame = 60;

    public override void Measure()
    {
        var clock = new FixedClock();
        using var calendar = new TestCalendar(clock.UtcNow.AddMinutes(-1)).SetRows(BattlepassFigure.Seasons);
        BattlepassFigure.Lengthen(calendar);
        var meter = new FrameMeter(Frames);
        WindowedGame.Run(game => Play(game, meter), clock, meter, calendar.Install);
        Report(
            $"frame of a scrolling pass of {BattlepassFigure.Levels} levels: median",
            meter.Work(0.5),
            "ms",
            3,
            decimals: 1
        );
        Report("  99th percentile", meter.Work(0.99), "ms", 8, decimals: 1);
        Report("  processor time of all threads: mean", meter.Processor, "ms", decimals: 1);
        Report("  allocated by drawing: median", meter.DrawBytes, "bytes");
    }

    static async Task Play(WindowedGame game, FrameMeter meter)
    {
        await game.EnterLevel(30);
        await game.Get<IGameStateGateway>().EnterMeta();
        var passes = game.Get<BattlepassGlobalManager>();
        await game.Until(() => passes.Model is { IsActive: true });
        await passes.Model!.Show("bench").ShowCompletion;
        await game.Loop.Delay(2);
        var scroll = game.Loop.Scene.Root.Find<RecyclingList<BattlepassLineItemView>>()!.Scroll;
        if (scroll.MaxOffset < BattlepassFigure.Levels * BattlepassLineItemView.Height / 2)
            throw new InvalidOperationException("Another ladder than the long one was loaded");
        // Comes after the opening and the delay, so that their frames stay out of the figures.
        meter.Start();
        for (var way = 0f; ; way += PixelsPerFrame)
        {
            // Moves back and forth between both ends: with a MaxOffset of 6000, way 0 gives 0, way
            // 6000 gives 6000 and way 9000 gives 3000. The loop around it has no exit of its own.
            scroll.Offset = Math.Abs((way + scroll.MaxOffset) % (2 * scroll.MaxOffset) - scroll.MaxOffset);
            await game.Loop.NextFrame();
        }
    }
}
