using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.HalfLockers;

/// <summary>Tape over a rectangle of slots. It comes off when all other slots hold their blocks.</summary>
public sealed class HalfLockerContainerModel(HalfLockerContainerData data)
    : ContainerFeatureModel<HalfLockerContainerData>(data),
        IFadeAbleModel
{
    readonly List<ContainerSlotModel> _blocked = [];
    readonly List<ContainerSlotModel> _unblocked = [];

    /// <summary>The taped slots.</summary>
    public IReadOnlyList<ContainerSlotModel> Blocked => _blocked;

    /// <summary>The open slots.</summary>
    public IReadOnlyList<ContainerSlotModel> Unblocked => _unblocked;

    /// <summary>The smallest column and row under the tape.</summary>
    public Vector2Int LeftCorner { get; private set; }

    /// <summary>The largest column and row under the tape.</summary>
    public Vector2Int RightCorner { get; private set; }

    /// <summary>The number of open slots that held their block at the last count.</summary>
    public int InstalledCount { get; private set; }

    /// <summary>Whether the open slots have changed since the last count.</summary>
    public bool IsOutdated => InstalledCount != CountInstalled();

    public int TotalUnblocked => _unblocked.Count;
    public override bool IsActive => InstalledCount < TotalUnblocked;

    /// <summary>Sorts the container's slots into taped and open ones. Without both corner slots there are none.</summary>
    public void DivideSlots()
    {
        _blocked.Clear();
        _unblocked.Clear();
        if (
            !OwnerModel.TryGetSlot(Data.LeftSlotID, out var left)
            || !OwnerModel.TryGetSlot(Data.RightSlotID, out var right)
        )
            return;
        var (a, b) = (left.LayoutPosition, right.LayoutPosition);
        LeftCorner = new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y));
        RightCorner = new(Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        foreach (var slot in OwnerModel.Slots)
            (IsTaped(slot.LayoutPosition) ? _blocked : _unblocked).Add(slot);
        Recount();
    }

    public void Recount() => InstalledCount = CountInstalled();

    int CountInstalled() => _unblocked.Count(static slot => slot.HasInstalledBlock);

    bool IsTaped(Vector2Int cell) =>
        cell.X >= LeftCorner.X && cell.X <= RightCorner.X && cell.Y >= LeftCorner.Y && cell.Y <= RightCorner.Y;
}

/// <summary>The lock on one taped slot.</summary>
internal sealed class HalfLockerBlockerModel(int id, int slotId) : IBlockerFeature, INonView
{
    public int ID => id;
    public int OwnerID { get; set; } = slotId;
    public bool IsActive => true;
    public FeatureData? Data => null;
}
