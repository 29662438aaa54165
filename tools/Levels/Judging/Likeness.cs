using Kernel.Level;
using Levels.Search;

namespace Levels.Judging;

/// <summary>
/// Compares levels by what their containers hold, without colors and places. Players recognize a thought by that, also in
/// other colors and on another board.
/// </summary>
static class Likeness
{
    const int KindMask = 0xFF & ~(BoardState.Spring | BoardState.Secret);

    /// <summary>Describes each container.</summary>
    public static IReadOnlyList<string> Describe(LevelData level)
    {
        var plan = BoardPlan.Of(level);
        return [.. plan.Parts.Index().Where(part => part.Item.IsContainer).Select(part => Describe(plan, part.Index))];
    }

    /// <summary>Returns the share of containers that two levels have in common, from 0 to 1.</summary>
    public static float Of(IReadOnlyList<string> first, IReadOnlyList<string> second)
    {
        var left = first.ToList();
        return (float)second.Count(left.Remove) / Math.Max(first.Count, second.Count);
    }

    static string Describe(BoardPlan plan, int index)
    {
        var part = plan.Parts[index];
        var cells = Enumerable.Range(part.First, part.Count).ToList();
        var groups = cells
            .Select(cell =>
                (Kind: plan.Start.Blocks[cell] & KindMask, IsRight: plan.Start.Blocks[cell] == plan.Targets[cell])
            )
            .CountBy(cell => cell)
            .Select(group => $"{(group.Key.Kind == 0 ? '.' : group.Key.IsRight ? '=' : 'x')}{group.Value}")
            .Order();
        return $"{part.Role} {string.Concat(groups)} {part.Covers.Length > 0} {plan.Start.Obstacles[index].Covers > 0}";
    }
}
