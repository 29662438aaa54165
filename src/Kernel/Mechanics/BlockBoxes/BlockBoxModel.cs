using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.Mechanics.BlockBoxes;

/// <summary>A closed box that takes the place of the block inside it.</summary>
public sealed class BlockBoxModel(BlockBoxData data) : ColorKeeperBase<BlockBoxData>(data)
{
    bool _isActive = true;

    public override BlockColorData Block => Data.Block!;
    public override bool Hidden => Data.Hidden;

    /// <summary>Whether the box is still closed.</summary>
    public override bool IsActive => _isActive;
    public bool Spring => _isActive && Block.Spring;

    /// <summary>Adds the boxes next to a cell to a list, unless they are in it already.</summary>
    public static void CollectAround(ISlot slot, List<BlockBoxModel> boxes, bool onlyAvailable = false)
    {
        foreach (var neighbor in slot.GridContainer.GetNeighbor(slot))
            if (neighbor.Block is BlockBoxModel box && (neighbor.IsAvailable || !onlyAvailable) && !boxes.Contains(box))
                boxes.Add(box);
    }

    public void SetActive(bool value) => _isActive = value;

    public override BlockColorModel GetColorBlock(int instanceId, int ownerId)
    {
        if (Hidden && PrecalculatedColor < 0)
            Log.Error("[BlockBox] -1");
        return base.GetColorBlock(instanceId, ownerId);
    }
}
