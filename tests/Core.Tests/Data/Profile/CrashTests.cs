/*
 * Runs the separate Crashes program for six rounds and looks for its success message in the
 * output.
 */
using System.Diagnostics;
using Xunit;

namespace Core.Tests.Data;

public class CrashTests
{
    /// <summary>To run more rounds: dotnet run --project tests/Crashes -- 200</summary>
    [Fact]
    public void Progress_survives_a_program_that_dies_while_it_saves()
    {
        using var run = Process.Start(
            new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Crashes"), ["6"])
            {
                RedirectStandardOutput = true,
            }
        )!;
        // Returns when the child process closes its output, so no separate wait for its end is
        // needed.
        var output = run.StandardOutput.ReadToEnd();
        Assert.Contains("nothing was lost", output);
    }
}
