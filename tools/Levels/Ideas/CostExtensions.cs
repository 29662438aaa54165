namespace Levels.Ideas;

static class CostExtensions
{
    /// <summary>Adds costs, none of which is negative. Stops at a limit from which on the exact sum does not matter.</summary>
    public static double SumUpTo(this IEnumerable<double> costs, double limit)
    {
        var sum = 0.0;
        foreach (var cost in costs)
        {
            sum += cost;
            if (sum >= limit)
                break;
        }
        return sum;
    }
}
