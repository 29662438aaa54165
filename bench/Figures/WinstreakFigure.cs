using System.Diagnostics;
using Game.Events.Winstreak;

namespace Bench.Figures;

/// <summary>Measures a win streak's track of 200 wins, all of them climbed.</summary>
sealed class WinstreakFigure : Figure
{
    public override void Measure()
    {
        using var game = new EventGame(
            typeof(WinstreakModel),
            """{"Type": "Winstreak", "Start": 0, "Every": 14, "Days": 4}"""
        );
        var checkpoints = string.Join(',', Enumerable.Repeat("""{"WinCount": 5}""", 40));
        game.Calendar.Write(
            "Winstreak/WinstreakConfig.json",
            $$$"""{"Config": {"Segments": [{"ID": "long", "Checkpoints": [{{{checkpoints}}}]}]}}"""
        );
        game.StartAtHome(21).CloseWindows();
        var (host, streak) = (game.Host, (WinstreakModel)game.Model!);
        streak.Start("bench", showWindow: false);
        for (var i = 0; i < 199; i++)
            streak.OnWin();
        streak.SaveProgress();
        streak.Record.MainOpened = true;

        Report("track of 200 wins: opening, the first time", Open(), "ms", 50, 1);
        game.CloseWindows();
        Report("track of 200 wins: opening again", Open(), "ms", 16, 1);
        host.Step(60);
        var scroll = host.Find<WinstreakTrack>().Scroll;
        Report("track of 200 wins: a step of scrolling", MedianMilliseconds(200, Scroll), "ms", 3, 2);

        double Open()
        {
            var watch = Stopwatch.StartNew();
            streak.Click();
            host.Step();
            return watch.Elapsed.TotalMilliseconds;
        }

        void Scroll()
        {
            scroll.Offset += 60;
            host.Step();
        }
    }
}
