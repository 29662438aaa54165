namespace Kernel.Blocks;

/// <summary>A block that can travel on the conveyor: plain, hidden or a bomb.</summary>
public interface IBlockColorFeature : IBlock
{
    /// <summary>Whether the block jumps onto the conveyor as soon as it is free.</summary>
    bool Spring { get; }

    /// <summary>Whether the block's spring has been used.</summary>
    bool IsJumpedOut { get; }

    void DoSpring();
}
