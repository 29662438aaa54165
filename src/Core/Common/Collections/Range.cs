using System.Numerics;

namespace Core.Common.Collections;

/// <summary>All values between two ends, both included. Nobody checks that the first end is the lower one.</summary>
public abstract class Range<T>(T from, T to)
    where T : struct, INumber<T>
{
    public T From { get; set; } = from;
    public T To { get; set; } = to;

    /// <summary>Where between the ends a value lies, from 0 to 1.</summary>
    public float Ratio(T value) =>
        value <= From ? 0
        : value >= To ? 1
        : (float)(double.CreateChecked(value - From) / double.CreateChecked(Length()));

    public abstract T Lerp(float ratio);

    /// <summary>Draws one of the values that lie whole steps from the lower end.</summary>
    public abstract T Random(T step);

    public T Random() => Random(T.One);

    public T Center() => (From + To) / T.CreateChecked(2);

    public T Length() => To - From;

    /// <summary>Whole numbers can be asked for fractions as well: 5.5 is not within 0 to 5.</summary>
    public bool Contains(double value) => double.CreateChecked(From) <= value && value <= double.CreateChecked(To);

    /// <summary>Ends that only touch do not count.</summary>
    public bool IsIntersects(Range<T>? range) => range != null && range.From < To && From < range.To;

    public override string ToString() => $"[{From}:{To}]";
}

public sealed class RangeInt(int from = 0, int to = 0) : Range<int>(from, to)
{
    /// <summary>Beyond 1 it goes beyond the upper end.</summary>
    public override int Lerp(float ratio) => ratio <= 0 ? From : (int)Math.Round(From + ratio * (double)(To - From));

    public override int Random(int step) => step == 0 ? From : From + Chance.Range(0, (To - From) / step + 1) * step;

    public RangeInt? Intersect(RangeInt? range) =>
        IsIntersects(range) ? new(Math.Max(From, range!.From), Math.Min(To, range.To)) : null;
}

public sealed class RangeLong(long from = 0, long to = 0) : Range<long>(from, to)
{
    public static RangeLong operator +(RangeLong range, long amount) => new(range.From + amount, range.To + amount);

    public static RangeLong operator -(RangeLong range, long amount) => range + -amount;

    /// <inheritdoc cref="RangeInt.Lerp"/>
    public override long Lerp(float ratio) => ratio <= 0 ? From : (long)Math.Round(From + ratio * (double)(To - From));

    public override long Random(long step) =>
        step == 0 ? From : From + Chance.Source.NextInt64((To - From) / step + 1) * step;

    public RangeLong? Intersect(RangeLong? range) =>
        IsIntersects(range) ? new(Math.Max(From, range!.From), Math.Min(To, range.To)) : null;
}

public sealed class RangeFloat(float from = 0, float to = 0) : Range<float>(from, to)
{
    public override float Lerp(float ratio) => From + Math.Clamp(ratio, 0, 1) * (To - From);

    /// <summary>Step 1 means no steps at all: any value between the ends.</summary>
    public override float Random(float step) =>
        step switch
        {
            0 => From,
            1 => Chance.Range(From, To),
            _ => From + Chance.Range(0, (int)((To - From) / step) + 1) * step,
        };

    public RangeFloat? Intersect(RangeFloat? range) =>
        IsIntersects(range) ? new(Math.Max(From, range!.From), Math.Min(To, range.To)) : null;
}

/// <summary>What an editor lets a person enter.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class RangeLimitAttribute(float min, float max) : Attribute
{
    public float Min => min;
    public float Max => max;
}
