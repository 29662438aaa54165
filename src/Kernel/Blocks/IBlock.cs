using Kernel.Level;

namespace Kernel.Blocks;

/// <summary>Whatever fills a cell or a carrier: a block, or a box with a block inside.</summary>
public interface IBlock : ISlotFeature
{
    /// <summary>Negative while it is hidden.</summary>
    int Color { get; }
    BlockShape Shape { get; }

    BlockKey Key { get; }
}

/// <summary>A block that travels: plain, hidden or a bomb.</summary>
public interface IBlockColorFeature : IBlock
{
    /// <summary>Will jump out as soon as it can.</summary>
    bool Spring { get; }

    /// <summary>Has jumped out already.</summary>
    bool IsJumpedOut { get; }

    void DoSpring();
}

/// <summary>An object other than a container whose blocks the player takes: a tower, a queue of blocks, a picture.</summary>
public interface IBlockSource
{
    /// <summary>What a tap could take now.</summary>
    IEnumerable<ISlot> GetExtractableSlots();

    /// <summary>All that may still come out, in the order in which it can.</summary>
    IEnumerable<IBlock> GetRemaining();
}

/// <summary>Gets its colour, or that of the block inside, from a painter.</summary>
public interface IHiddenBlock : IBlock
{
    bool IsHiddenColor { get; }

    /// <summary>The colour set aside for it; -1 without one.</summary>
    int PrecalculatedColor { get; set; }

    void Paint(int color);
}
