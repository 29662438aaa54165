namespace Bench.Figures;

sealed class HeapFigure : Figure
{
    public override void Measure()
    {
        using var tour = new Tour();
        var before = HeapAfter(tour, 1, 5);
        var after = HeapAfter(tour, 6, 50);
        Report("managed heap after 50 levels, above that after 5", 100.0 * after / before - 100, "%", 5, decimals: 1);
    }

    /// <summary>Always ends on the same level, so that the sizes are comparable.</summary>
    static long HeapAfter(Tour tour, int from, int to)
    {
        for (var i = from; i < to; i++)
            tour.Visit(Tour.First + i);
        tour.Visit(Tour.First);
        return Tour.HeapSize();
    }
}
