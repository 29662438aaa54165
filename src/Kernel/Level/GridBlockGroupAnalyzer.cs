using Kernel.Blocks;

namespace Kernel.Level;

/// <summary>A group of adjacent equal blocks.</summary>
public readonly record struct GridBlockGroupInfo(IGridContainer? Container, IReadOnlyList<ISlot>? Slots)
{
    public int Count => Slots?.Count ?? 0;
    public bool IsEmpty => Count == 0;
}

/// <summary>Finds the groups of equal blocks in a grid.</summary>
/// <param name="blockFilter">Blocks that fail this filter are ignored.</param>
/// <param name="extraSlotFilter">Selects cells that join any group regardless of their content.</param>
public sealed class GridBlockGroupAnalyzer(
    Func<ISlot, IBlock, bool>? blockFilter = null,
    Predicate<ISlot>? extraSlotFilter = null
)
{
    public IEnumerable<GridBlockGroupInfo> GetGroups(IGridContainer container)
    {
        var visited = new HashSet<ISlot>();
        foreach (var slot in container.GetAllSlots())
            if (!visited.Contains(slot) && TryGetBlockKey(slot, out var key))
                yield return new(container, CollectConnectedGroup(container, slot, key, visited));
    }

    /// <summary>Gets the largest group; the first one wins a tie.</summary>
    public bool TryGetMaxGroup(IGridContainer container, out GridBlockGroupInfo group)
    {
        group = GetGroups(container).DefaultIfEmpty().MaxBy(static group => group.Count);
        return !group.IsEmpty;
    }

    /// <summary>Returns the group of the start cell's own block. A cell without one uses the default key.</summary>
    public List<ISlot> CollectConnectedGroup(IGridContainer container, ISlot startSlot, HashSet<ISlot>? visited = null)
    {
        TryGetBlockKey(startSlot, out var key);
        return CollectConnectedGroup(container, startSlot, key, visited);
    }

    /// <summary>Returns the cells connected to the start cell that hold a block with the given key.</summary>
    public List<ISlot> CollectConnectedGroup(
        IGridContainer container,
        ISlot startSlot,
        BlockKey key,
        HashSet<ISlot>? visited = null
    )
    {
        visited ??= [];
        var group = new List<ISlot>();
        var open = new Stack<ISlot>([startSlot]);
        while (open.TryPop(out var slot))
        {
            if (visited.Contains(slot) || !BelongsToGroup(slot, key))
                continue;
            visited.Add(slot);
            group.Add(slot);
            foreach (var (next, _) in container.GetNeighborEx(slot))
                open.Push(next);
        }
        return group;
    }

    public bool BelongsToGroup(ISlot slot, BlockKey key) =>
        TryGetBlockKey(slot, out var own) && own == key || extraSlotFilter?.Invoke(slot) == true;

    public bool TryGetBlockKey(ISlot slot, out BlockKey key)
    {
        var counts = slot.Block is IBlockColorFeature block && (blockFilter == null || blockFilter(slot, block));
        key = counts ? slot.Block!.Key : default;
        return counts;
    }
}
