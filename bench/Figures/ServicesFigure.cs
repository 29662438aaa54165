/*
 * Times a single MakeAll of a ContainerBench after its Setup, so that first-use costs stay in the
 * result.
 */
using System.Diagnostics;

namespace Bench.Figures;

sealed class ServicesFigure : Figure
{
    public override void Measure()
    {
        var bench = new ContainerBench();
        bench.Setup();
        var start = Stopwatch.GetTimestamp();
        bench.MakeAll();
        Report("creating 1,500 services", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms", 150);
    }
}
