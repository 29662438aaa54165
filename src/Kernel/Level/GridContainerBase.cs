using Kernel.Animations;
using Kernel.Blocks;

namespace Kernel.Level;

/// <summary>A cell of a container, tower, picture or queue of blocks.</summary>
public interface ISlot : IGraphModel
{
    IGridContainer GridContainer { get; }
    Vector2Int LayoutPosition { get; }
    int Layer { get; }

    /// <summary>Nothing closes the cell.</summary>
    bool IsAvailable { get; }

    /// <summary>What fills the cell.</summary>
    IBlock? Block { get; }
    IReadOnlyCollection<IFeatureSlave> Features { get; }

    /// <summary>The block is one that this cell wants.</summary>
    bool IsMatch(IBlock block);
}

/// <summary>An object made of cells.</summary>
public interface IGridContainer : IGraphModel
{
    IEnumerable<ISlot> GetAllSlots();

    /// <summary>The cells next to this one, each with the side on which it lies.</summary>
    IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot);
}

public abstract class GridContainerBase<TData>(TData data) : ObjectDataModel<TData>(data), IGridContainer
    where TData : ObjectData
{
    public abstract IEnumerable<ISlot> GetAllSlots();
    public abstract IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot);

    /// <summary>
    /// What a tap takes: the block and its like all around it, depth first, the tapped one at the head.
    /// A block that lies wrong takes only others that lie wrong.
    /// </summary>
    public void FillWithSameBlocks(ISlot target, List<IBlockColorFeature> blocks)
    {
        if (!target.IsAvailable || target.Block is not IBlockColorFeature source)
            return;
        var onlyMisplaced = !target.IsMatch(source);
        var seen = new HashSet<ISlot>();
        Visit(target);

        void Visit(ISlot slot)
        {
            if (
                !slot.IsAvailable
                || !seen.Add(slot)
                || slot.Block is not IBlockColorFeature block
                || block.Key != source.Key
            )
                return;
            if (onlyMisplaced && slot.IsMatch(block))
                return;
            blocks.Add(block);
            foreach (var (next, _) in GetNeighborEx(slot))
                Visit(next);
        }
    }
}
