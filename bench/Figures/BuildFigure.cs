/*
 * Writes a small probe class into the project, builds the project's tests three times with the
 * dotnet command and reports the faster of the last two builds. The probe is deleted at the end
 * even if a build fails, so that no stray source stays behind.
 */
using System.Diagnostics;

namespace Bench.Figures;

/// <summary>Adds a line to a feature project and measures the debug build of its tests.</summary>
sealed class BuildFigure : Figure
{
    const string Project = "Game.Meta";

    public override void Measure()
    {
        var probe = Path.Combine(Root, "src", Project, "BuildProbe.cs");
        try
        {
            var best = double.PositiveInfinity;
            for (var run = 0; run < 3; run++)
            {
                // The returned number changes with each run, so that there is new source to
                // compile each time.
                File.WriteAllText(probe, $"static class BuildProbe {{ public static int Run() => {run}; }}\n");
                // The first build restores packages and brings the other projects up to date.
                var seconds = Build(restore: run == 0);
                if (run > 0)
                    best = Math.Min(best, seconds);
            }
            Report($"building {Project} and its tests after a one-line change", best, "s", 5, decimals: 1);
        }
        finally
        {
            File.Delete(probe);
        }
    }

    static double Build(bool restore)
    {
        var tests = Path.Combine(Root, "tests", $"{Project}.Tests");
        var start = new ProcessStartInfo("dotnet", ["build", tests, "-v", "quiet"]) { RedirectStandardOutput = true };
        if (!restore)
            start.ArgumentList.Add("--no-restore");
        var watch = Stopwatch.StartNew();
        using var build = Process.Start(start)!;
        // Read to the end before waiting, since a build that fills the pipe would otherwise block
        // and never exit.
        var output = build.StandardOutput.ReadToEnd();
        build.WaitForExit();
        return build.ExitCode == 0 ? watch.Elapsed.TotalSeconds : throw new InvalidOperationException(output);
    }
}
