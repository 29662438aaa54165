using Kernel.Level;

namespace Kernel.Blocks;

/// <summary>Base class of features that hold a block which cannot be played yet.</summary>
public abstract class ColorKeeperBase<TData>(TData data) : BlockBase<TData>(data), IFeatureSlaveColorKeeper
    where TData : FeatureOwnerData
{
    public abstract BlockColorData Block { get; }
    public abstract bool Hidden { get; }
    public bool IsHiddenColor => Hidden;
    public int PrecalculatedColor { get; set; } = -1;
    public override int Color => Hidden ? PrecalculatedColor : Block.Color;
    public override BlockShape Shape => Block.Shape;

    /// <summary>Clears the reserved color. A keeper is never painted itself.</summary>
    public void Paint(int color) => PrecalculatedColor = -1;

    public virtual BlockColorModel GetColorBlock(int instanceId, int ownerId)
    {
        var record = new BlockColorData
        {
            ID = instanceId,
            OwnerID = ownerId == 0 ? OwnerID : ownerId,
            Color = Color,
            Shape = Shape,
            Spring = Block.Spring,
        };
        return new(record) { IsBlocked = false };
    }
}
