/*
 * Times a leaderboard view of 1,000 rows while it opens and scrolls, then plays 52 simulated weeks
 * of leagues and sprints and reports the size of the saved profile. The two halves share nothing,
 * since each builds its own player or game and disposes it. The yearly half scores in each running
 * tournament, jumps seven days, and restarts the game after weeks 26 and 52 to read what was
 * written.
 */
using System.Diagnostics;
using Game.Competitions.Leaderboards;
using Game.Competitions.Leagues;
using Game.Competitions.Tournaments;

namespace Bench.Figures;

/// <summary>Measures a board of 1,000 rows, and what a year of leagues and sprints adds to the saved game.</summary>
sealed class LeaguesFigure : Figure
{
    const int Rows = 1000;

    public override void Measure()
    {
        MeasureBoard();
        MeasureYear();
    }

    static void MeasureBoard()
    {
        using var player = new Player();
        var host = player.Host;
        var owner = new TestBoardOwner(host.Services, Rows);
        host.Until(owner.Model.Refresh(default));
        var view = new LeaderboardView();
        host.Canvas.Add(view);
        host.Services.InjectTree(view.Object);

        var watch = Stopwatch.StartNew();
        // Timed alone, because a median over 20 openings would hide the one-time cost of the
        // first.
        Open();
        Report($"board of {Rows} rows: opening, the first time", watch.Elapsed.TotalMilliseconds, "ms", 50, 1);
        Report($"board of {Rows} rows: opening again", MedianMilliseconds(20, Open), "ms", 16, 1);
        Report($"board of {Rows} rows: a step of scrolling", MedianMilliseconds(200, Scroll), "ms", 3, 2);

        void Open()
        {
            view.Initialize(owner, Leaderboard.BOARD);
            host.Step();
        }

        void Scroll()
        {
            // The offset adds up from call to call, so the view keeps moving on instead of
            // redrawing one place.
            view.Scroll.Offset += 60;
            host.Step();
        }
    }

    static void MeasureYear()
    {
        using var game = new EventGame(typeof(LeaguesModel), "{}");
        // Leagues last 7 of every 7 days and so follow each other without a gap, while sprints
        // fill 4 of every 14.
        game.Calendar.SetRows(
            """{"Type": "Leagues", "Start": 0, "Every": 7, "Days": 7}""",
            """{"Type": "TournamentSprints", "Start": 0, "Every": 14, "Days": 4}"""
        );
        game.StartAtHome(42);
        for (var week = 1; week <= 52; week++)
        {
            game.CloseWindows();
            // Copied, so that the loop does not walk the manager's own collection while
            // tournaments change.
            var tournaments = game.Host.Get<TournamentManager>().Models.ToList();
            if (tournaments.Count == 0)
                throw new InvalidOperationException($"No tournament runs in week {week}");
            foreach (var tournament in tournaments)
            {
                tournament.Initiate();
                tournament.Activate();
                tournament.AddScore(600, null, "bench");
            }
            game.Host.Step(10);
            game.Jump(TimeSpan.FromDays(7));
            if (week % 26 != 0)
                continue;
            // Quit before the file is read; the start after the report gives the next week a
            // running game.
            game.Start().Installation.Quit();
            Report(
                $"saved game after {week} weeks of leagues and sprints",
                game.Installation.Files[Profile.FILE_NAME].Length / 1024.0,
                "KB"
            );
            game.Start();
        }
    }
}
