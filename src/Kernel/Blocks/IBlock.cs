using Kernel.Level;

namespace Kernel.Blocks;

/// <summary>The content of a cell or conveyor slot: a block, or a box with a block inside.</summary>
public interface IBlock : ISlotFeature
{
    /// <summary>The color index, or a negative value while the color is hidden.</summary>
    int Color { get; }
    BlockShape Shape { get; }

    BlockKey Key { get; }
}

/// <summary>A block that can travel on the conveyor: plain, hidden or a bomb.</summary>
public interface IBlockColorFeature : IBlock
{
    /// <summary>Whether the block jumps onto the conveyor as soon as it is free.</summary>
    bool Spring { get; }

    /// <summary>Whether the block's spring has been used.</summary>
    bool IsJumpedOut { get; }

    void DoSpring();
}

/// <summary>A source of blocks other than a container, such as a tower or a figure generator.</summary>
public interface IBlockSource
{
    /// <summary>Returns the slots whose blocks a tap could take now.</summary>
    IEnumerable<ISlot> GetExtractableSlots();

    /// <summary>Returns the remaining blocks in the order in which they become available.</summary>
    IEnumerable<IBlock> GetRemaining();
}

/// <summary>A block that gets its color from a painter.</summary>
public interface IHiddenBlock : IBlock
{
    bool IsHiddenColor { get; }

    /// <summary>The color reserved for the block, or -1.</summary>
    int PrecalculatedColor { get; set; }

    void Paint(int color);
}

/// <summary>A feature that holds a block which cannot be played yet: a box or a mystery block.</summary>
public interface IFeatureSlaveColorKeeper : IHiddenBlock
{
    /// <summary>The record of the block inside.</summary>
    BlockColorData Block { get; }

    /// <summary>Whether the block inside still has to be painted.</summary>
    bool Hidden { get; }

    /// <summary>Creates the block inside as a plain block, without adding it to the level.</summary>
    /// <param name="ownerId">The owner of the new block, or 0 for the keeper's own.</param>
    BlockColorModel GetColorBlock(int instanceId, int ownerId);
}
