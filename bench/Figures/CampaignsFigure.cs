/*
 * Compares a game without campaigns to one with 30, each on its own device that is kept from start
 * to start, so that later starts can use what the first one stored. The extra start time is the
 * full game's time minus the empty game's best. After that one full game stays open, and manifest
 * updates are forced on it while each frame is timed.
 */
using System.Diagnostics;
using Engine.Testing;
using Game.Services.Campaigns;
using Game.Services.Kestrane;

namespace Bench.Figures;

/// <summary>Measures what 30 campaigns add to the start, and the longest frame of a manifest update.</summary>
sealed class CampaignsFigure : Figure
{
    const int Campaigns = 30;
    const int Runs = 5;
    const int FramesPerUpdate = 20;

    public override void Measure()
    {
        using var empty = new Setup(0);
        using var full = new Setup(Campaigns);
        // The order matters. This first start is thrown away, as it also pays for code that runs
        // for the first time, and the next one has to be the first on the full device, before its
        // cache is filled.
        empty.TimeStart();
        var downloading = full.TimeStart();
        var baseline = Best(empty.TimeStart);
        Report($"start: {Campaigns} campaigns add, the first time", downloading - baseline, "ms");
        Report($"start: {Campaigns} campaigns add, from the cache", Best(full.TimeStart) - baseline, "ms");

        using var player = full.Start();
        Report(
            $"manifest update of {Campaigns} campaigns, longest frame",
            Best(() => TimeUpdate(player.Host)),
            "ms",
            8,
            1
        );
    }

    static double Best(Func<double> measure) => Enumerable.Range(0, Runs).Min(_ => measure());

    static double TimeUpdate(HeadlessHost host)
    {
        var kestrane = host.Get<KestraneManager>();
        var before = kestrane.Manifest;
        var longest = 0.0;
        kestrane.ForcePush();
        // Runs at least 20 frames even if the manifest changes in the third, so that the frames
        // after the change count too, and goes on beyond 20 for as long as the old one is in
        // place.
        for (var frame = 0; frame < FramesPerUpdate || kestrane.Manifest == before; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            host.Step();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return longest;
    }

    /// <summary>A device whose calendar has a number of campaigns.</summary>
    sealed class Setup : IDisposable
    {
        readonly TestDevice _device = new() { Platform = { HasThreads = true } };
        readonly TestCalendar _calendar;
        readonly int _count;

        public Setup(int count)
        {
            _count = count;
            _calendar = new(_device.Clock.UtcNow);
            var names = Enumerable.Range(0, count).Select(index => $"Event{index}").ToList();
            _calendar.SetRows(
                names.Select(name => $$"""{"Type": "TestEvent", "Content": "{{name}}", "Every": 7, "Days": 7}""")
            );
            names.ForEach(name => _calendar.Write($"{name}/TestEventConfig.json", """{"Prize": 1}"""));
        }

        /// <summary>Starts the game and waits until it has entered its first state and all campaigns run.</summary>
        public Player Start()
        {
            var player = Player.Launch(_calendar.Install, _device);
            var states = player.Host.Get<IGameStateHolder>();
            var manager = player.Host.Get<LCManager>();
            // With a count of zero the second condition holds from the beginning, and the first
            // state alone decides.
            player.Host.Until(
                () => states.PrevState != null && manager.GetModels<IContentModel>().Count == _count,
                frames: 1_000_000
            );
            return player;
        }

        public double TimeStart()
        {
            var watch = Stopwatch.StartNew();
            using var player = Start();
            // Read before the player is disposed, so closing the game is not counted.
            return watch.Elapsed.TotalMilliseconds;
        }

        public void Dispose()
        {
            _calendar.Dispose();
            _device.Dispose();
        }
    }
}
