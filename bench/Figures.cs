using System.Diagnostics;
using System.Text.RegularExpressions;
using Engine;
using Game.Tests.Core;

/// <summary>What docs/house.md promises, measured one after the other. The busy level and the start need a display.</summary>
static partial class Figures
{
    const int Starts = 5, Moves = 500, Levels = 50;

    /// <summary>On Linux: how many programs want a processor. With more of them than processors the times mean little.</summary>
    const string Load = "/proc/loadavg";

    public static int Run()
    {
        if (File.Exists(Load)) Console.WriteLine($"{Environment.ProcessorCount} processors, load {File.ReadAllText(Load).Split(' ')[0]}");
        MeasureServices();
        MeasureMove();
        MeasureHeap();
        MeasureStart();
        foreach (var screen in (ReadOnlySpan<string>)["cpu", "gl"])
            if (BusyLevel.Run(screen) is not 0 and var code) return code;
        return 0;
    }

    /// <summary>Comes first: at the game's start everything is met for the first time.</summary>
    static void MeasureServices()
    {
        var services = new ContainerBench();
        services.Setup();
        var began = Stopwatch.GetTimestamp();
        services.MakeAll();
        Show("1,500 services", $"{Stopwatch.GetElapsedTime(began).TotalMilliseconds:0} ms", "150 ms");
    }

    static void MeasureMove()
    {
        var level = new SessionBench();
        level.Stand();
        var times = new double[Moves];
        for (var i = 0; i < Moves; i++)
        {
            var began = Stopwatch.GetTimestamp();
            level.Move();
            times[i] = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        }
        level.CleanUp();
        Show("one move on the busy level", $"{times.Order().ElementAt(Moves / 2):0.00} ms", "2 ms");
    }

    static void MeasureHeap()
    {
        using var tour = new Tour();
        var heap = new long[Levels + 1];
        for (var i = 1; i <= Levels; i++)
        {
            // Both times the same level is open.
            tour.Visit(i is 5 or Levels ? Tour.First : Tour.First + i);
            if (i is 5 or Levels) heap[i] = Tour.HeapSize();
        }
        Show($"memory after {Levels} levels", $"{100.0 * heap[Levels] / heap[5] - 100:+0.0;-0.0} %", "+5 % on that after 5");
    }

    /// <summary>The best of several starts: the first one reads its files from the disk.</summary>
    static void MeasureStart()
    {
        var starts = Enumerable.Range(0, Starts).Select(_ => Start()).ToList();
        Show("start to the first frame", $"{starts.Min(static start => start.Frame):0.00} s", "0.6 s");
        Show("start to a level", $"{starts.Min(static start => start.Level):0.00} s", "1.5 s");
    }

    static (double Frame, double Level) Start()
    {
        var root = Path.GetDirectoryName(Content.Find().Folder)!;
        var build = Path.GetRelativePath(Path.Combine(root, "bench"), AppContext.BaseDirectory);
        var data = Directory.CreateTempSubdirectory("loopline-bench-").FullName;
        var start = new ProcessStartInfo(Path.Combine(root, "src", "App", build, "Loopline")) { RedirectStandardError = true };
        start.Environment["LOOPLINE_DATA"] = data;
        using var game = Process.Start(start)!;
        try
        {
            Match match;
            do
            {
                if (game.WaitForExit(50)) throw new InvalidOperationException(game.StandardError.ReadToEnd());
                match = StartLines().Match(string.Concat(Directory.GetFiles(data, "*.log", SearchOption.AllDirectories).Select(File.ReadAllText)));
            }
            while (!match.Success);
            return (double.Parse(match.Groups["frame"].Value), double.Parse(match.Groups["level"].Value));
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
            Directory.Delete(data, recursive: true);
        }
    }

    internal static void Show(string what, string measured, string? most = null) =>
        Console.WriteLine($"{what,-36} {measured,12}{(most == null ? "" : $"   (at most {most})")}");

    [GeneratedRegex(@"First frame after (?<frame>[\d.]+) s.*In the first state after (?<level>[\d.]+) s", RegexOptions.Singleline)]
    private static partial Regex StartLines();
}
