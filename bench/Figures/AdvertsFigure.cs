/*
 * Fills the advert journal up to its limit, then times two things against it: asking a placement
 * whether it is ready, and logging one more entry together with the tick that follows it. The
 * second part runs with threads switched on, and the clock is read before the flush, so waiting
 * for the write is not counted.
 */
using System.Diagnostics;
using Engine.Testing;
using Game.Adverts;
using Game.Economy.Adverts;

namespace Bench.Figures;

/// <summary>Measures a placement's readiness and one more journal entry, with a full journal.</summary>
sealed class AdvertsFigure : Figure
{
    const string Placement = "rewarded_bank";

    public override void Measure()
    {
        using var device = new TestDevice();
        using var player = Player.AtHome(13, device: device);
        var journal = player.Host.Get<AdvertJournalKeeper>();
        for (var i = 0; i < AdvertJournalKeeper.LIMIT; i++)
            Log();
        var placement = player.Host.Get<IAdvertManager>().FindPlacement(Placement)!;
        // The factor of 1000 turns milliseconds into the microseconds that are reported.
        Report(
            "an advert's readiness, full journal",
            1000 * MedianMilliseconds(500, () => placement.IsReady()),
            "µs",
            decimals: 1
        );

        device.Platform.HasThreads = true;
        var times = Enumerable.Range(0, 21).Select(_ => LogAndSave()).Order().ToList();
        // Of the 21 sorted times, index 10 is the median.
        Report("one journal entry, on the main thread", times[times.Count / 2], "µs", decimals: 1);

        void Log() => journal.Log(new(AdvertType.Rewarded, Placement, AdvertAction.Display), count: true);

        double LogAndSave()
        {
            var start = Stopwatch.GetTimestamp();
            Log();
            journal.LateTick(0);
            var time = Stopwatch.GetElapsedTime(start).TotalMicroseconds;

            // A write that is still running would let the next entry skip its own.
            journal.Flush();
            return time;
        }
    }
}
