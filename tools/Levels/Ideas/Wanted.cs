namespace Levels.Ideas;

/// <summary>The range that a value should be in, and what each unit outside of it costs.</summary>
readonly record struct Wanted(double Min, double Max, double Weight = 1)
{
    public static Wanted AtLeast(double min, double weight = 1) => new(min, double.MaxValue, weight);

    public static Wanted AtMost(double max, double weight = 1) => new(double.MinValue, max, weight);

    public double CostOf(double value) => Weight * Math.Max(0, Math.Max(Min - value, value - Max));
}
