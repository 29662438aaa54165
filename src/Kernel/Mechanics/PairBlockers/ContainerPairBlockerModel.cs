using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.PairBlockers;

public sealed class ContainerPairBlockerModel(ContainerPairBlockerData data)
    : ContainerFeatureModel<ContainerPairBlockerData>(data),
        IContainerBlocker,
        IFadeAbleModel,
        IRemovedWithOwner,
        IHasSkin
{
    const int Open = -1;
    readonly int[] _colors = [.. data.Colors];

    public ContainerPairBlockerSkin BlockerSkin => Data.Skin;
    public int Skin => (int)Data.Skin;

    /// <summary>One color per lock, or -1 for an opened lock.</summary>
    public IReadOnlyList<int> Colors => _colors;

    /// <summary>The number of closed locks.</summary>
    public int Count { get; private set; } = data.Colors.Count;

    /// <summary>The number of locks, including opened ones.</summary>
    public int ColorsCount => _colors.Length;

    public override bool IsActive => Count > 0;
    public int ConveyorPriority => OwnerModel.ConveyorPriority;
    bool IContainerBlocker.HasRemedy => true;

    /// <summary>Opens the last lock that the key fits.</summary>
    public bool TryRemoveKey(ContainerPairKeyModel key, out int index)
    {
        index = Array.FindLastIndex(_colors, color => Fits(key, color));
        if (index < 0)
            return false;
        _colors[index] = Open;
        Count--;
        return true;
    }

    /// <summary>Adds the indexes of all locks that the key fits, in descending order.</summary>
    public bool CanRemoveByKey(ContainerPairKeyModel key, List<int> indexes)
    {
        for (var i = _colors.Length - 1; i >= 0; i--)
            if (Fits(key, _colors[i]))
                indexes.Add(i);
        return key.BlockerSkin == BlockerSkin && indexes.Count > 0;
    }

    void IRemovedWithOwner.OnRemovedWithOwner(LevelModel level)
    {
        OwnerID = -1;
        level.RemovedPairBlocker.Add(this);
    }

    bool Fits(ContainerPairKeyModel key, int color) =>
        key.BlockerSkin == BlockerSkin
        && color != Open
        && (BlockerSkin == ContainerPairBlockerSkin.KeyLock || color == key.Color);
}

public sealed class ContainerPairKeyModel(ContainerPairKeyData data)
    : MechanicModel<ContainerPairKeyData>(data),
        ISlotFeature,
        IReleasable,
        IHasSkin
{
    public ContainerPairBlockerSkin BlockerSkin => Data.Skin;
    public int Skin => (int)Data.Skin;
    public int Color => BlockerSkin == ContainerPairBlockerSkin.KeyLock ? 0 : Data.Color;
    public bool IsBlocked { get; set; }

    /// <summary>Whether the key is in the queue of keys that wait for a lock.</summary>
    public bool Queue { get; set; }
}
