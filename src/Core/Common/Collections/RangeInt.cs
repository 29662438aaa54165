namespace Core.Common.Collections;

public sealed class RangeInt(int from = 0, int to = 0) : Range<int>(from, to)
{
    /// <summary>Interpolates between the bounds. Ratios above 1 extrapolate.</summary>
    public override int Lerp(float ratio) => ratio <= 0 ? From : (int)Math.Round(From + ratio * (double)(To - From));

    public override int Random(int step) =>
        step == 0 ? From : From + SharedRandom.Range(0, (To - From) / step + 1) * step;

    public RangeInt? Intersect(RangeInt? range) =>
        IsIntersects(range) ? new(Math.Max(From, range!.From), Math.Min(To, range.To)) : null;
}
