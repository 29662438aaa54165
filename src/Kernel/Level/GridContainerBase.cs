using Kernel.Animations;
using Kernel.Blocks;

namespace Kernel.Level;

/// <summary>An object made of cells.</summary>
public interface IGridContainer : IGraphModel
{
    IEnumerable<ISlot> GetAllSlots();

    /// <summary>Returns the adjacent cells, each with the side on which it lies.</summary>
    IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot);
}

public abstract class GridContainerBase<TData>(TData data) : ObjectDataModel<TData>(data), IGridContainer
    where TData : ObjectData
{
    public abstract IEnumerable<ISlot> GetAllSlots();
    public abstract IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot);

    /// <summary>
    /// Collects the blocks that a tap takes: the tapped block, then all connected equal blocks, depth first.
    /// Tapping a misplaced block collects only misplaced blocks.
    /// </summary>
    public virtual void FillWithSameBlocks(ISlot target, List<IBlockColorFeature> blocks)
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

    /// <inheritdoc cref="FillWithSameBlocks"/>
    public List<IBlockColorFeature> GetSameBlocks(ISlot target)
    {
        var blocks = new List<IBlockColorFeature>();
        FillWithSameBlocks(target, blocks);
        return blocks;
    }
}
