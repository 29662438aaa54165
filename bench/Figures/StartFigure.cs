using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Bench.Figures;

/// <summary>Starts the real program several times and reports the best run, since the first reads from the disk.</summary>
sealed partial class StartFigure : Figure
{
    const int Runs = 5;

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(60);

    public override void Measure()
    {
        var runs = Enumerable.Range(0, Runs).Select(_ => StartGame()).ToList();
        Report("start to the first frame", runs.Min(run => Seconds(run, "frame")), "s", 0.5, decimals: 2);
        Report("start to the first state", runs.Min(run => Seconds(run, "state")), "s", 1.2, decimals: 2);

        static double Seconds(Match run, string group) => double.Parse(run.Groups[group].Value);
    }

    static Match StartGame()
    {
        var output = Path.GetRelativePath(Path.Combine(Root, "bench"), AppContext.BaseDirectory);
        var data = Directory.CreateTempSubdirectory("loopline-bench-").FullName;
        var start = new ProcessStartInfo(Path.Combine(Root, "src", "App", output, "Loopline"));
        start.Environment[DataFolder.Override] = data;
        using var game = Process.Start(start)!;
        try
        {
            var watch = Stopwatch.StartNew();
            while (!game.WaitForExit(50) && watch.Elapsed < Timeout)
            {
                var logs = Directory.GetFiles(data, "*.log", SearchOption.AllDirectories);
                var match = StartLines().Match(string.Concat(logs.Select(File.ReadAllText)));
                if (match.Success)
                    return match;
            }
            throw new InvalidOperationException("The game did not reach its first state");
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
            Directory.Delete(data, recursive: true);
        }
    }

    [GeneratedRegex(
        @"First frame after (?<frame>[\d.]+) s.*Entered the first state after (?<state>[\d.]+) s",
        RegexOptions.Singleline
    )]
    private static partial Regex StartLines();
}
