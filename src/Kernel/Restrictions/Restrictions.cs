using Kernel.Animations;
using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.Restrictions;

/// <summary>The target of a tap, as tested by a restriction.</summary>
public interface IRestrictionModel;

internal sealed record BlockRestrictionModel(IBlockColorFeature Block) : IRestrictionModel;

/// <summary>A tap on a cell of any type.</summary>
internal sealed record SlotRestrictionModel(ISlot Slot) : IRestrictionModel;

/// <summary>A rule that allows certain taps while a tutorial runs.</summary>
public interface IRestriction
{
    bool IsAvailable(IGraphDataContext context, IRestrictionModel? model);
}

/// <summary>Allows taps on blocks of one color.</summary>
public sealed class ColorRestriction(int color) : IRestriction
{
    public bool IsAvailable(IGraphDataContext context, IRestrictionModel? model) =>
        model is BlockRestrictionModel { Block: var block } && block.Color == color;
}

/// <summary>Allows taps on one cell and its block.</summary>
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
