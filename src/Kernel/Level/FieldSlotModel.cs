using System.Numerics;
using Kernel.Blocks;
using Kernel.Moves;

namespace Kernel.Level;

/// <summary>Base class of the cells of towers, figure generators and picture boxes.</summary>
public abstract class FieldSlotModel<TData>(TData data) : ObjectDataModel<TData>(data), IExtractSlot
    where TData : ObjectData
{
    int _blockers;

    public abstract IGridContainer GridContainer { get; }
    public abstract Vector2Int LayoutPosition { get; }
    public virtual int Layer => 0;
    public IBlock? Block { get; private set; }
    public bool IsEmpty => Block == null;
    public virtual bool IsAvailable => _blockers == 0;
    public virtual bool CanExtract => IsAvailable && Block is IBlockColorFeature;
    public virtual TapFeedback Feedback => TapFeedback.Field;

    public virtual bool IsMatch(IBlock block) => false;

    public abstract ExtractRequest Extract(Vector3 hitPoint);

    /// <summary>Blocks or unblocks the cell's features according to its state, and charges a free spring.</summary>
    public void UpdateBlockedState(LevelModel level)
    {
        foreach (var feature in Features)
            if (feature is ISlotFeature slotFeature)
                slotFeature.IsBlocked =
                    feature is IBlockerFeature ? this is IOverlapping { IsOverlapped: true } : !IsAvailable;
        if (IsAvailable && Block is IBlockColorFeature block)
            level.TryChargeSpring(block);
    }

    protected override void OnAddFeature(IFeatureSlave feature)
    {
        Block ??= feature as IBlock;
        if (feature is IBlockerFeature)
            _blockers++;
    }

    protected override void OnRemoveFeature(IFeatureSlave feature)
    {
        if (feature == Block)
            Block = GetFeature<IBlock>();
        if (feature is IBlockerFeature)
            _blockers--;
    }
}
