/*
 * Times one move in a level that Dress has filled with container mechanics, then counts the bytes
 * allocated by 600 frames without a move. Both parts share one SessionBench, which holds Dress as
 * a delegate. It is set up stopped for the timing, cleaned up, and started with Run for the
 * allocation count, so each part begins from its own setup and ends with CleanUp.
 */
using Engine.Testing;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Tests.Level;
using Kernel.Tests.Mechanics;

namespace Bench.Figures;

/// <summary>Measures the crowded level with every container mechanic in it.</summary>
sealed class ContainerMechanicsFigure : Figure
{
    const int Steps = 600;

    public override void Measure()
    {
        var bench = new SessionBench { Dress = Dress };
        bench.SetUpStopped();
        Report(
            "one move with all container mechanics, all passes",
            MedianMilliseconds(1000, bench.Move),
            "ms",
            1,
            decimals: 2
        );
        bench.CleanUp();

        bench.Run();
        var bytes = Allocations.Of(() =>
        {
            for (var i = 0; i < Steps; i++)
                bench.Frame();
        });
        Report($"  allocated by {Steps} steps without a move", bytes, "bytes", 0);
        bench.CleanUp();
    }

    /// <summary>The first container receives the measured move, so it carries all that does not block it.</summary>
    public static void Dress(TestLevel level)
    {
        // Dress uses the fixed indexes 0 to 14, so a level with fewer than 15 cell blocks fails
        // with an exception.
        var containers = level.Data.CellBlocks;
        level.Flipping(containers[0], containers[1]);
        level.Rope(containers[0], containers[2], containers[3]);
        level.Lid(containers[4], containers[0], containers[5]);
        level.HalfLocker(containers[0], 0, 2);
        level.Blocker(containers[6], 3);
        level.Blocker(containers[7], 3, ContainerBlockerSkin.Black);
        level.Padlock(containers[8], 1);
        level.Key(containers[9], 0);
        level.Cords(containers[10], 2);
        level.Scissors(containers[11], 0, 2);
        level.Door(containers[12], 3);
        level.Curtain([containers[13]], (0, 9));
        level.Mystery(containers[13], 0, 1);
        // The with expression replaces only Z, so the container keeps its other coordinates.
        containers[14].Position = containers[14].Position with { Z = 1 };
        level.Data.VisibleLayers = 2;
    }
}
