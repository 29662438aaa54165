namespace Kernel.Blocks;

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
