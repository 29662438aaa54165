namespace Bench.Figures;

/// <summary>Measures the main thread's share of saving a profile of the size expected after a year of play.</summary>
sealed class SaveFigure : Figure
{
    public override void Measure()
    {
        var bench = new ProfileSaveBench { KB = 225 };
        bench.Start();
        Report("saving 225 KB, one of eight records changed", MedianMilliseconds(1000, bench.OneChange), "ms", 1, 2);
        Report("saving 225 KB, all records changed", MedianMilliseconds(100, bench.AllChanged), "ms", decimals: 2);
        bench.Stop();
    }
}
