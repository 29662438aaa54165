/*
 * Reports the median time of 1,000 moves on a SessionBench, which is set up stopped and cleaned up
 * afterwards.
 */
namespace Bench.Figures;

sealed class MoveFigure : Figure
{
    public override void Measure()
    {
        var bench = new SessionBench();
        bench.SetUpStopped();
        Report(
            "one move among 40 containers, all passes",
            MedianMilliseconds(1000, bench.Move),
            "ms",
            0.5,
            decimals: 2
        );
        bench.CleanUp();
    }
}
