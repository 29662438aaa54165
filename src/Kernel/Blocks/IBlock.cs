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

/// <summary>A source of blocks other than a container, such as a tower or a figure generator.</summary>
internal interface IBlockSource
{
    /// <summary>Returns the slots whose blocks a tap could take now.</summary>
    IEnumerable<ISlot> GetExtractableSlots();

    /// <summary>Returns the remaining blocks in the order in which they become available.</summary>
    IEnumerable<IBlock> GetRemaining();
}
