/*
 * Times single taps in a crowded level that holds many mechanics together, then checks that the
 * same level allocates nothing noticeable while no block moves. MakeLevel builds the level data,
 * and AddPrizes attaches reward boxes and currencies once the session has loaded it. The taps come
 * first and the conveyor then settles, so the second measurement depends on the state the first
 * one leaves.
 */
using System.Diagnostics;
using System.Numerics;
using Engine.Testing;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.CoreCurrencies;
using Kernel.Mechanics.RewardBoxes;
using Kernel.Mechanics.Towers;
using Kernel.Moves;
using Kernel.Session;
using Kernel.Tests.Mechanics;
using Kernel.Tests.Session;

namespace Bench.Figures;

/// <summary>Measures the crowded level with all container, block and field mechanics in it at once.</summary>
sealed class MechanicsFigure : Figure
{
    const int Steps = 600;

    public override void Measure()
    {
        using var session = new TestSession(MakeLevel(), session => session.Progression.OnLoaded = AddPrizes).Begin();
        var level = session.Level;
        var (taps, gameplay) = (session.Get<TapHandler>(), session.Get<GameplayManager>());
        // The bomb's slot is never tapped, because the bomb has to be still ticking in the second
        // measurement. Single throws unless the level has exactly one.
        var bombSlot = level.GetFeatures<BombColorModel>().Single().OwnerID;
        var times = new List<double>();
        // The query is lazy, so CanTap is asked just before each tap, after the previous move has
        // settled. Take counts the slots offered, and a refused move adds no time.
        foreach (
            var slot in level
                .GetObjects<IExtractSlot>()
                .Reverse()
                .Where(slot => slot.ID != bombSlot && taps.CanTap(slot))
                .Take(60)
        )
        {
            var start = Stopwatch.GetTimestamp();
            if (gameplay.Process(slot.Extract(default)))
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Waits outside the timed span, so that only the processing of the tap counts.
            session.Host.Until(() => !session.Graph.IsLockedAny);
        }
        // With 60 times this takes index 30, the upper of the two middle values.
        Report(
            "one tap with all container, block and field mechanics",
            times.Order().ElementAt(times.Count / 2),
            "ms",
            1,
            decimals: 2
        );

        // 6,000 unmeasured steps let the blocks come to rest.
        session.Host.Step(10 * Steps);
        var moves = level.UserProcesses;
        var bytes = Allocations.Of(() => session.Host.Step(Steps));
        // Zero bytes would mean little if the level were idle for the wrong reason, so no move may
        // have begun and the bomb must tick.
        if (level.UserProcesses != moves || !level.TickableFeatures[0].Ticking)
            throw new InvalidOperationException("Blocks still moved, or the bomb did not tick");
        Report($"  allocated by {Steps} steps without a move", bytes, "bytes", 0);
    }

    static LevelData MakeLevel()
    {
        // The long fuse keeps the bomb from ending the session during the thousands of steps.
        var level = new FieldBuilder(CrowdedLevel.MakePlayable()) { BombSeconds = 9999 };
        ContainerMechanicsFigure.Dress(level.Level);
        level.Container("0o:1! 0o:2");
        level.Container("0:1p 0:1 0:2b/0:2 0:2sb 0:3h/0:4 0:4 0:5");
        level.Tower(default, "1 2 3 4/2s 3 4p 1/3 4 1b 2", "1 2 3/3 2 1", "4");
        level.FigureGenerator(default, "1 2 3s 4/2 3b 4 1/3 4 1 2");
        level.Generator(default, [Direction.Top], "0:1 0:2", "1:0 1:2");
        level.Painter(1, 3);
        return level.Data;
    }

    static void AddPrizes(LevelModel level)
    {
        level.AddFeature(
            new RewardBoxFeatureModel(level.GetNextInstanceId(), level.AllContainers[0].ID, new IgnoredReward())
        );
        foreach (var slot in level.GetObjects<TowerSlotModel>())
            level.AddFeature(new CoreCurrencyFeatureModel(level.GetNextInstanceId(), slot.ID, 1));
    }

    sealed class IgnoredReward : IRewardBoxListener
    {
        public void OnRewardPicked(Vector3 position) { }
    }
}
