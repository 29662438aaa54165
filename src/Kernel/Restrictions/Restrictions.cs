using Kernel.Animations;
using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.Restrictions;

/// <summary>What the player is about to tap.</summary>
public interface IRestrictionModel;

public sealed record BlockRestrictionModel(IBlockColorFeature Block) : IRestrictionModel;

/// <summary>A cell of any kind.</summary>
public sealed record SlotRestrictionModel(ISlot Slot) : IRestrictionModel;

/// <summary>While a tutorial runs, the player may tap only what one of its restrictions lets through.</summary>
public interface IRestriction
{
    bool IsAvailable(IGraphDataContext context, IRestrictionModel? model);
}

/// <summary>Lets blocks of one colour through.</summary>
public sealed class ColorRestriction(int color) : IRestriction
{
    public bool IsAvailable(IGraphDataContext context, IRestrictionModel? model) =>
        model is BlockRestrictionModel { Block: var block } && block.Color == color;
}

/// <summary>Lets one cell through, and the block in it.</summary>
public sealed class SlotRestriction(int slotID) : IRestriction
{
    public bool IsAvailable(IGraphDataContext context, IRestrictionModel? model) =>
        model switch
        {
            SlotRestrictionModel { Slot: var slot } => slot.ID == slotID,
            BlockRestrictionModel { Block: var block } => block.OwnerID == slotID,
            _ => false,
        };
}
