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
        foreach (var container in draft.Containers)
        foreach (var kind in container.Targets.OfType<BlockKey>())
            _wanted.Add((kind, container.Finishes));

        // Late containers have the fewest options, and a crate must not stay empty.
        foreach (
            var container in draft
                .Containers.OrderByDescending(container => container.Opens)
                .ThenByDescending(container => container.IsCrate)
        )
            Fill(container);
    }

    void DrawOrder()
    {
        var left = draft.Containers.ToList();
        for (var place = 1; left.Count > 0; place++)
        {
            var next = left.Where(container => !left.Intersect(container.CoveredBy).Any()).ToList().Random(draft.Rng)!;
            next.Finishes = place;
            left.Remove(next);
        }
    }

    void Fill(DraftContainer container)
    {
        var groups = new Stack<List<int>>(
            container
                .Cells(PatternFor(container.Size))
                .Index()
                .GroupBy(cell => cell.Item, cell => cell.Index)
                .Select(group => group.ToList())
                .OrderBy(group => group.Count)
        );
        while (groups.TryPop(out var cells))
        {
            if (Choose(container, cells) is not { } kind)
                return;
            var count = Math.Min(cells.Count, _wanted.Count(wanted => IsOpenTo(container, wanted, kind)));
            foreach (var cell in cells.Take(count))
            {
                container.Holds[cell] = kind;
                _wanted.RemoveAt(_wanted.FindIndex(wanted => IsOpenTo(container, wanted, kind)));
            }
            if (count < cells.Count)
                groups.Push(cells[count..]);
        }
    }

    /// <summary>Picks a kind that fills the group, avoiding the container's own kind and those it holds.</summary>
    BlockKey? Choose(DraftContainer container, List<int> cells)
    {
        var offers = _wanted.Where(wanted => wanted.Finishes > container.Opens).CountBy(wanted => wanted.Kind).ToList();
        if (offers.Count == 0)
            return null;
        return offers
            .MinBy(offer =>
            {
                var cost = 4 * Math.Max(0, cells.Count - offer.Value) + draft.Rng.NextSingle();
                if (cells.Exists(cell => container.Targets[cell] == offer.Key))
                    cost += draft.StartsWithCorrectBlocks && !container.Holds.Contains(offer.Key) ? -6 : 6;
                if (container.Holds.Contains(offer.Key))
                    cost += 2;
                return cost;
            })
            .Key;
    }

    static bool IsOpenTo(DraftContainer container, (BlockKey Kind, int Finishes) wanted, BlockKey kind) =>
        wanted.Kind == kind && wanted.Finishes > container.Opens;

    /// <summary>Returns the pattern shared by all containers of a size.</summary>
    Pattern PatternFor(Vector2Int size)
    {
        if (!_patterns.TryGetValue(size, out var pattern))
            _patterns[size] = pattern = Pattern.Groups.Where(pattern => pattern.Size == size).ToList().Random(draft.Rng)
                ?? Pattern.Rowwise(size);
        return pattern;
    }
}
