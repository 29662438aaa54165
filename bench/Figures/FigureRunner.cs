using System.Diagnostics;

namespace Bench.Figures;

/// <summary>Runs each figure in its own process, so that none profits from the warm-up or memory of another.</summary>
static class FigureRunner
{
    const string LoadFile = "/proc/loadavg";

    /// <param name="names">The figures to measure, or none for all.</param>
    /// <returns>The exit code: 1 if a figure could not be measured. A missed target is only marked.</returns>
    public static int Run(string[] names)
    {
        var figures = Figure.CreateAll<Figure>();
        var known = figures.ConvertAll(figure => figure.Name);
        if (names.Except(known).FirstOrDefault() is { } unknown)
        {
            Console.Error.WriteLine($"No figure '{unknown}'. Choose from: {string.Join(", ", known)}");
            return 1;
        }
        if (names is [var name])
            return Measure(figures[known.IndexOf(name)]);

#if DEBUG
        Console.WriteLine("This is a debug build. The targets apply to -c Release.");
#endif
        // Times mean little when the load exceeds the number of processors.
        if (File.Exists(LoadFile))
            Console.WriteLine(
                $"{Environment.ProcessorCount} processors, load {File.ReadAllText(LoadFile).Split(' ')[0]}"
            );
        var failures = (names.Length > 0 ? [.. names] : known).Count(each => !MeasureInNewProcess(each));
        return failures > 0 ? 1 : 0;
    }

    static int Measure(Figure figure)
    {
        try
        {
            figure.Measure();
            return 0;
        }
        catch (Exception ex)
        {
            Console.Error.WriteLine($"{figure.Name} was not measured: {ex}");
            return 1;
        }
    }

    static bool MeasureInNewProcess(string name)
    {
        // The path of this process may be that of "dotnet".
        var program = Path.ChangeExtension(typeof(FigureRunner).Assembly.Location, null);
        using var process = Process.Start(program, ["figures", name]);
        process.WaitForExit();
        return process.ExitCode == 0;
    }
}
