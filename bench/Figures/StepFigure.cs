/*
 * Counts the bytes that 600 frames of a SessionBench allocate, once Run has prepared it, and
 * cleans the bench up afterwards.
 */
using Engine.Testing;

namespace Bench.Figures;

sealed class StepFigure : Figure
{
    const int Steps = 600;

    public override void Measure()
    {
        var bench = new SessionBench();
        bench.Run();
        var bytes = Allocations.Of(() =>
        {
            for (var i = 0; i < Steps; i++)
                bench.Frame();
        });
        Report($"allocated by {Steps} steps of a full conveyor without a move", bytes, "bytes", 0);
        bench.CleanUp();
    }
}
