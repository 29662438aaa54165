/*
 * Publishes the game into a temporary folder and starts it as a separate process, five times with
 * empty data and five times with an advanced profile and a calendar in which the events run.
 * StartGame polls the log files until StartLines matches, and the times are parsed from that
 * match. The folder holds the program, the content and the data, and is deleted even when a step
 * fails.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Bench.Figures;

/// <summary>Publishes the game, starts it several times and reports the best run, since the first reads from the disk.</summary>
sealed partial class StartFigure : Figure
{
    const int Runs = 5,
        LevelOfEveryEvent = 76;

    /// <summary>
    /// Limits both the wait for the log lines and the wait for the game to quit.
    /// </summary>
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(60);

    public override void Measure()
    {
        var folder = Directory.CreateTempSubdirectory("loopline-bench-").FullName;
        try
        {
            var program = Publish(Path.Combine(folder, "game"));
            // Each run gets a folder of its own, because a second start on the same data would no
            // longer be a first one.
            Report(program, "very first start", "a level", run => Path.Combine(folder, $"new{run}"));
            // Set only after the first measurement, since the started processes inherit this
            // variable and the very first starts should see the normal content.
            Environment.SetEnvironmentVariable(Content.Override, CopyContentWithEveryEvent(folder));
            var data = SaveAdvancedGame(Path.Combine(folder, "advanced"));
            Report(program, "start with every event running", "home", _ => data);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static string Publish(string folder)
    {
        using var publish = Process.Start(
            "dotnet",
            ["publish", Path.Combine(Root, "src", "App"), "-v", "quiet", "-o", folder]
        );
        publish.WaitForExit();
        return publish.ExitCode == 0
            ? Path.Combine(folder, "Loopline")
            : throw new InvalidOperationException("Publishing failed");
    }

    static void Report(string program, string start, string state, Func<int, string> dataFolder)
    {
        // ToList makes the starts happen once. Without it, each Min below would launch the game
        // five more times.
        var runs = Enumerable.Range(0, Runs).Select(run => StartGame(program, dataFolder(run))).ToList();
        Report($"{start}: to the first frame", runs.Min(FirstFrame), "s", 0.3, decimals: 2);
        Report($"  to {state}", runs.Min(FirstState), "s", 0.9, decimals: 2);
    }

    static double FirstFrame(Match log) => double.Parse(log.Groups["frame"].Value);

    /// <summary>Like the first frame, this counts from the start of the process.</summary>
    static double FirstState(Match log) =>
        FirstFrame(log)
        + (TimeOnly.Parse(log.Groups["stateAt"].Value) - TimeOnly.Parse(log.Groups["frameAt"].Value)).TotalSeconds;

    /// <summary>Moves every row of the calendar so that its run began yesterday.</summary>
    static string CopyContentWithEveryEvent(string folder)
    {
        var content = WindowedGame.CopyContent(folder);
        var path = Path.Combine(content, "configs", "Calendar.json");
        var calendar = Json.Parse(File.ReadAllText(path));
        calendar["Epoch"] = new RealClock().UtcNow.Date.AddDays(-1);
        // Keeps the first row of each type, so that moving the starts to 0 does not set several
        // runs of one type on the same day.
        var rows = calendar["Campaigns"]!.DistinctBy(row => (string?)row["Type"]).ToList();
        foreach (var row in rows.Where(row => row["Start"] != null))
            row["Start"] = 0;
        calendar["Campaigns"] = new JArray(rows);
        File.WriteAllText(path, calendar.ToString());
        return content;
    }

    /// <summary>
    /// Plays to the level in this process and quits before it copies the files, so that they hold
    /// the final state. The clock is set to the real time, because the calendar's epoch is
    /// yesterday's real date.
    /// </summary>
    static string SaveAdvancedGame(string data)
    {
        using var game = new Installation();
        game.Device.Clock.UtcNow = new RealClock().UtcNow;
        game.Start().SkipTo(LevelOfEveryEvent);
        game.Player.GoHome();
        game.Quit();
        foreach (var (name, bytes) in game.Files)
        {
            var path = Path.Combine(data, "saved", name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
        return data;
    }

    static Match StartGame(string program, string data)
    {
        // Runs may share a data folder, and an old log would match at once with the times of an
        // earlier start.
        var logs = Directory.CreateDirectory(Path.Combine(data, "logs"));
        foreach (var log in logs.GetFiles())
            log.Delete();
        var start = new ProcessStartInfo(program);
        start.Environment[DataFolder.Override] = data;
        using var game = Process.Start(start)!;
        try
        {
            var watch = Stopwatch.StartNew();
            // WaitForExit doubles as the pause of 50 ms between polls. An early exit and a timeout
            // both end the loop and reach the exception.
            while (!game.WaitForExit(50) && watch.Elapsed < Timeout)
            {
                var match = StartLines()
                    .Match(string.Concat(logs.GetFiles().Select(log => File.ReadAllText(log.FullName))));
                if (match.Success)
                    return match;
            }
            throw new InvalidOperationException("The game did not reach its first state");
        }
        finally
        {
            // Only a game that quits in order leaves the list of code for its next start.
            Process.Start("kill", game.Id.ToString()).Dispose();
            if (!game.WaitForExit(Timeout))
                game.Kill();
        }
    }

    /// <summary>
    /// Singleline lets the dot cross line breaks, so other lines may stand between the two. A first
    /// frame after 0.25 s logged at 10:00:01.0 and a state entered at 10:00:01.4 give 0.25 + 0.4 =
    /// 0.65 s.
    /// </summary>
    [GeneratedRegex(
        @"(?<frameAt>\S+) Info \[Start\] First frame after (?<frame>[\d.]+) s.*\n(?<stateAt>\S+) Info \[Launcher\] Entered",
        RegexOptions.Singleline
    )]
    private static partial Regex StartLines();
}
