using System.Diagnostics;
using Engine.Testing;
using Game.Services.Analytics;

namespace Bench.Figures;

/// <summary>Measures recording one analytics event, and the frames in which a full queue is saved and uploaded.</summary>
sealed class AnalyticsFigure : Figure
{
    const int Lines = 9000;

    public override void Measure()
    {
        using var server = new LoopbackServer(_ => Reply.Text("")) { IsPaused = true };
        using var device = new TestDevice { HasThreads = true };
        using var player = Player.Launch(project => server.Install(project, QMXImpl.QMXServerURL), device);
        var host = player.Host;
        // Background work takes real time, so the start is stepped like an upload instead of within a frame limit.
        while (host.Get<StartSequence>().IsRunning)
            Upload(server, host);
        Upload(server, host);

        var qmx = host.Get<QMX>();
        var properties = new Properties
        {
            { "level", 120 },
            { "attempt", 2 },
            { "source", "meta" },
            { "layout", "ring_040" },
            { "moves", 37 },
        };
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var time = MedianMilliseconds(Lines / 2, () => qmx.LogEvent("level_win", properties));
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Report("one analytics event", time * 1000, "µs", decimals: 1);
        Report("one analytics event", bytes / Lines, "bytes");
        Report($"longest frame while {Lines} lines are saved and sent", Upload(server, host), "ms", 8, 1);
        if (server.Calls[^1].Body.Length < Lines * 100)
            throw new InvalidOperationException("The queue was not sent");
    }

    /// <summary>Runs frames until the queue has been sent, and returns the longest in milliseconds.</summary>
    static double Upload(LoopbackServer server, HeadlessHost host)
    {
        double longest = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            host.Step();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);

            // The server answers between frames, so that its work is not measured.
            SpinWait.SpinUntil(() => false, 2);
            server.IsPaused = false;
            server.Tick(0);
            server.IsPaused = true;
        }
        return longest;
    }
}
