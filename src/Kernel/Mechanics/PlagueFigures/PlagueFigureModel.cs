using Kernel.Level;

namespace Kernel.Mechanics.PlagueFigures;

/// <summary>A cover on one block, which blocks its cell.</summary>
public sealed class PlagueFigureModel(int id, int ownerId, int skin)
    : IBlockerFeature,
        ISlotFeature,
        IHasSkin,
        IOwnerKeeper,
        IRemovedWithOwner
{
    public int ID => id;
    public int OwnerID { get; set; } = ownerId;

    /// <summary>A <see cref="PlagueFigureSkin"/> value.</summary>
    public int Skin => skin;

    /// <summary>The record, or <c>null</c> for a figure that has grown during play.</summary>
    public FeatureData? Data { get; init; }
    public bool IsActive => true;
    public bool GivesWay => true;
    public bool IsBlocked { get; set; }

    /// <summary>Whether the figure has been hit and is removed in this pass.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>The side of its parent on which the figure grew.</summary>
    public Direction Direction { get; init; }
    public PlagueObserverModel? Observer { get; private set; }
    public ISlot OwnerSlot { get; private set; } = null!;

    public void SetOwner(ObjectWithFeaturesModel owner) => OwnerSlot = (ISlot)owner;

    public void Damage() => IsDamaged = true;

    public void SetObserver(PlagueObserverModel observer)
    {
        Observer = observer;
        observer.Register(this);
    }

    /// <summary>Leaves the observer, which is removed from the level together with its last figure.</summary>
    public void Unregister()
    {
        Observer?.Unregister(this);
        Observer = null;
    }

    void IRemovedWithOwner.OnRemovedWithOwner(LevelModel level) => Unregister();
}
