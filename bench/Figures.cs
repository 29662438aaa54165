using System.Diagnostics;
using System.Text.RegularExpressions;
using Engine;

/// <summary>What docs/house.md promises, measured one after the other. The busy level and the start need a display.</summary>
static partial class Figures
{
    const int Starts = 5,
        Moves = 1000,
        Levels = 50;

    /// <summary>On Linux: how many programs want a processor. With more of them than processors the times mean little.</summary>
    const string Load = "/proc/loadavg";

    public static int Run()
    {
        if (File.Exists(Load))
            Console.WriteLine($"{Environment.ProcessorCount} processors, load {File.ReadAllText(Load).Split(' ')[0]}");
        MeasureServices();
        MeasureMove();
        MeasureHeap();
        return MeasureStart() && BusyLevel.Run("cpu") == 0 && BusyLevel.Run("gl") == 0 ? 0 : 1;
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
        level.SetUpStopped();
        var times = new double[Moves];
        // The first ones run while the runtime still works on their code.
        for (var i = -Moves; i < Moves; i++)
        {
            var began = Stopwatch.GetTimestamp();
            level.Move();
            if (i >= 0)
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
            if (i is 5 or Levels)
                heap[i] = Tour.HeapSize();
        }
        Show(
            $"memory after {Levels} levels",
            $"{100.0 * heap[Levels] / heap[5] - 100:+0.0;-0.0} %",
            "+5 % on that after 5"
        );
    }

    /// <summary>The best of several starts: the first one reads its files from the disk.</summary>
    static bool MeasureStart()
    {
        var (frame, level) = (double.PositiveInfinity, double.PositiveInfinity);
        for (var i = 0; i < Starts; i++)
        {
            if (Start() is not { } start)
                return false;
            (frame, level) = (Math.Min(frame, start.Frame), Math.Min(level, start.Level));
        }
        Show("start to the first frame", $"{frame:0.00} s", "0.6 s");
        Show("start to a level", $"{level:0.00} s", "1.5 s");
        return true;
    }

    /// <returns>Nothing when the game ended by itself.</returns>
    static (double Frame, double Level)? Start()
    {
        var root = Path.GetDirectoryName(Content.Find().Folder)!;
        var build = Path.GetRelativePath(Path.Combine(root, "bench"), AppContext.BaseDirectory);
        var data = Directory.CreateTempSubdirectory("loopline-bench-").FullName;
        var start = new ProcessStartInfo(Path.Combine(root, "src", "App", build, "Loopline"))
        {
            RedirectStandardError = true,
        };
        start.Environment["LOOPLINE_DATA"] = data;
        using var game = Process.Start(start)!;
        try
        {
            Match match;
            do
            {
                if (game.WaitForExit(50))
                {
                    Console.Error.Write(game.StandardError.ReadToEnd());
                    return null;
                }
                match = StartLines()
                    .Match(
                        string.Concat(
                            Directory.GetFiles(data, "*.log", SearchOption.AllDirectories).Select(File.ReadAllText)
                        )
                    );
            } while (!match.Success);
            return (double.Parse(match.Groups["frame"].Value), double.Parse(match.Groups["level"].Value));
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
            Directory.Delete(data, recursive: true);
        }
    }

    internal static void Show(string what, string measured, string? target = null) =>
        Console.WriteLine($"{what, -36} {measured, 12}{(target == null ? "" : $"   (at most {target})")}");

    [GeneratedRegex(
        @"First frame after (?<frame>[\d.]+) s.*Entered the first state after (?<level>[\d.]+) s",
        RegexOptions.Singleline
    )]
    private static partial Regex StartLines();
}
