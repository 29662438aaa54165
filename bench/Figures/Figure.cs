using System.Diagnostics;

namespace Bench.Figures;

/// <summary>
/// One or more rows of <c>bench -- figures</c>. Subclasses are found automatically, and each runs in a fresh process.
/// </summary>
abstract class Figure
{
    /// <summary>The name that selects this figure on the command line.</summary>
    public string Name => GetType().Name.Replace(nameof(Figure), "").ToLowerInvariant();

    /// <summary>Measures and reports the rows. Throws if the measurement is not valid.</summary>
    public abstract void Measure();

    /// <summary>Creates one instance of every concrete subclass of <typeparamref name="T"/>, ordered by name.</summary>
    public static List<T> CreateAll<T>() =>
        [
            .. typeof(Figure)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
                .OrderBy(type => type.Name, StringComparer.Ordinal)
                .Select(type => (T)Activator.CreateInstance(type)!),
        ];

    /// <summary>Prints a row, and marks it if the value as printed exceeds the target.</summary>
    protected static void Report(string what, double value, string unit, double? target = null, int decimals = 0)
    {
        var limit = target == null ? "" : $"at most {target} {unit}";
        var verdict = Math.Round(value, decimals) > target ? "  MISSED" : "";
        Console.WriteLine($"{what, -58} {value.ToString($"F{decimals}"), 8} {unit, -6} {limit}{verdict}".TrimEnd());
    }

    /// <summary>Returns the median duration of an action in milliseconds, after as many runs to warm up.</summary>
    protected static double MedianMilliseconds(int runs, Action action)
    {
        var times = new double[2 * runs];
        for (var i = 0; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            action();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times.Skip(runs).Order().ElementAt(runs / 2);
    }

    /// <summary>Prints the median time of a short action, and the bytes that it allocates.</summary>
    protected static void ReportCost(string what, Action action, int runs = 1000)
    {
        Report(what, MedianMilliseconds(runs, action) * 1000, "µs", decimals: 1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < runs; i++)
            action();
        Report(what, (GC.GetAllocatedBytesForCurrentThread() - before) / runs, "bytes");
    }

    /// <summary>The root folder of the repository.</summary>
    protected static string Root { get; } = Path.GetDirectoryName(Content.Find().Folder)!;
}
