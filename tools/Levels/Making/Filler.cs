using Kernel.Blocks;

namespace Levels.Making;

/// <summary>
/// Distributes the blocks. Picks a random completion order and gives each container only blocks that are
/// needed after it is uncovered, so the level is winnable with enough conveyor slots.
/// </summary>
sealed class Filler(Draft draft)
{
    readonly List<(BlockKey Kind, int Finishes)> _wanted = [];
    readonly Dictionary<Vector2Int, Pattern> _patterns = [];

    public void Fill()
    {
        DrawOrder();
        foreach (var tray in draft.Trays)
        foreach (var kind in tray.Wants.OfType<BlockKey>())
            _wanted.Add((kind, tray.Finishes));

        // Late containers have the fewest options, and a crate must not stay empty.
        foreach (var tray in draft.Trays.OrderByDescending(tray => tray.Opens).ThenByDescending(tray => tray.IsCrate))
            Fill(tray);
    }

    void DrawOrder()
    {
        var left = draft.Trays.ToList();
        for (var place = 1; left.Count > 0; place++)
        {
            var next = left.Where(tray => !left.Intersect(tray.CoveredBy).Any()).ToList().Random(draft.Chance)!;
            next.Finishes = place;
            left.Remove(next);
        }
    }

    void Fill(DraftTray tray)
    {
        var groups = new Stack<List<int>>(
            tray.Cells(PatternFor(tray.Size))
                .Index()
                .GroupBy(cell => cell.Item, cell => cell.Index)
                .Select(group => group.ToList())
                .OrderBy(group => group.Count)
        );
        while (groups.TryPop(out var cells))
        {
            if (Choose(tray, cells) is not { } kind)
                return;
            var count = Math.Min(cells.Count, _wanted.Count(wanted => IsOpenTo(tray, wanted, kind)));
            foreach (var cell in cells.Take(count))
            {
                tray.Holds[cell] = kind;
                _wanted.RemoveAt(_wanted.FindIndex(wanted => IsOpenTo(tray, wanted, kind)));
            }
            if (count < cells.Count)
                groups.Push(cells[count..]);
        }
    }

    /// <summary>Picks a kind that fills the group, avoiding the container's own kind and those it holds.</summary>
    BlockKey? Choose(DraftTray tray, List<int> cells)
    {
        var offers = _wanted.Where(wanted => wanted.Finishes > tray.Opens).CountBy(wanted => wanted.Kind).ToList();
        if (offers.Count == 0)
            return null;
        return offers
            .MinBy(offer =>
            {
                var cost = 4 * Math.Max(0, cells.Count - offer.Value) + draft.Chance.NextSingle();
                if (cells.Exists(cell => tray.Wants[cell] == offer.Key))
                    cost += draft.BeginsAtHome && !tray.Holds.Contains(offer.Key) ? -6 : 6;
                if (tray.Holds.Contains(offer.Key))
                    cost += 2;
                return cost;
            })
            .Key;
    }

    static bool IsOpenTo(DraftTray tray, (BlockKey Kind, int Finishes) wanted, BlockKey kind) =>
        wanted.Kind == kind && wanted.Finishes > tray.Opens;

    /// <summary>Returns the pattern shared by all containers of a size.</summary>
    Pattern PatternFor(Vector2Int size)
    {
        if (!_patterns.TryGetValue(size, out var pattern))
            _patterns[size] = pattern = Pattern
                .Groups.Where(pattern => pattern.Size == size)
                .ToList()
                .Random(draft.Chance)!;
        return pattern;
    }
}
