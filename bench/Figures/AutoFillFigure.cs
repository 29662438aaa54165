/*
 * Plays the wand's move through the gameplay manager on a level of 40 containers and reports the
 * median time, which includes clearing the animation graph after each move.
 */
using Kernel.Boosters;
using Kernel.Containers;
using Kernel.Session;
using Kernel.Tests.Session;

namespace Bench.Figures;

/// <summary>Measures the wand on the crowded level, each time on another container.</summary>
sealed class AutoFillFigure : Figure
{
    const int Containers = 40;

    public override void Measure()
    {
        using var session = new TestSession(
            CrowdedLevel.Make(Containers, "0:1 0:1 0:1/1:2 1:2 1:2/2:0 2:1 2:2").Data
        ).BeginStill();
        // Each Fill takes one container out, and Dequeue throws once none is left, so the number
        // of calls must not exceed the 40 containers.
        var targets = new Queue<ContainerModel>(session.Level.AllContainers);
        Report(
            "the wand's move among 40 containers, all passes",
            MedianMilliseconds(Containers / 4, Fill),
            "ms",
            0.5,
            decimals: 2
        );

        void Fill()
        {
            if (!session.Get<GameplayManager>().Process(new AutoFillHelperModel { Container = targets.Dequeue() }))
                throw new InvalidOperationException("The move was rejected");
            session.Graph.ClearGraph();
        }
    }
}
