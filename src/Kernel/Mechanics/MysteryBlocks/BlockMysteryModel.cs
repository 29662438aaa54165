using Kernel.Blocks;
using Kernel.Mechanics.Painters;

namespace Kernel.Mechanics.MysteryBlocks;

/// <summary>Conceals a block until its slot is freed.</summary>
public sealed class BlockMysteryModel(BlockMysteryData data) : ColorKeeperBase<BlockMysteryData>(data)
{
    bool _isActive = true;

    public override BlockColorData Block => Data.Block!;
    public override bool Hidden => Data.Hidden;

    /// <summary>Whether the block has not been revealed yet.</summary>
    public override bool IsActive => _isActive;

    public bool Spring => _isActive && Block.Spring;

    public void SetActive(bool value) => _isActive = value;

    public override BlockColorModel GetColorBlock(int instanceId, int ownerId)
    {
        if (Hidden && PrecalculatedColor < 0)
            Log.Info("[BlockMystery] -1");
        return base.GetColorBlock(instanceId, ownerId);
    }

    /// <summary>Creates the block that replaces this one, without adding it to the level.</summary>
    internal IBlockColorFeature CreateRevealedBlock(int instanceId) =>
        Hidden
            ? new BlockHiddenData
            {
                ID = instanceId,
                OwnerID = OwnerID,
                Block = Block,
            }.ToModel()
            : GetColorBlock(instanceId, OwnerID);
}
