/*
 * Runs a pipe of 200 items for 300 seconds unmeasured, then counts the bytes that 10 more seconds
 * allocate.
 */
using Engine.Testing;
using Kernel.Tests.Pipes;

namespace Bench.Figures;

sealed class PipeFigure : Figure
{
    public override void Measure()
    {
        var pipe = new TestPipe(length: 1000, items: 200);
        pipe.Run(seconds: 300);
        var bytes = Allocations.Of(() => pipe.Run(seconds: 10));
        Report($"allocated by the ticks of a pipe with {pipe.Places.Count} items", bytes, "bytes", 0);
    }
}
