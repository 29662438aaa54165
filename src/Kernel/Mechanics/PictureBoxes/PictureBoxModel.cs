using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.PictureBoxes;

/// <summary>A grid of cells that each require one block. Rows grow upwards, and diagonal cells are neighbors.</summary>
public sealed class PictureBoxModel(PictureBoxData data)
    : GridContainerBase<PictureBoxData>(data),
        IInsertContainer,
        IBlockSource
{
    public const float SLOT_SIZE = LevelModel.PICTURE_SLOT_OFFSET,
        HALF_SLOT_SIZE = SLOT_SIZE / 2;

    readonly List<PictureSlotModel> _slots = [];
    readonly Dictionary<Vector2Int, PictureSlotModel> _map = [];

    public override LevelObjectType ObjectType => LevelObjectType.PictureBox;
    public Vector2 Position => Data.Position;
    public IReadOnlyList<PictureSlotModel> Slots => _slots;

    /// <summary>The lowest coordinates of all cells and of the origin.</summary>
    public Vector2Int Min { get; private set; }

    /// <summary>The highest coordinates of all cells and of the origin.</summary>
    public Vector2Int Max { get; private set; }
    public bool IsActive => _slots.Count > 0;
    public bool IsCompleted => _slots.TrueForAll(static slot => slot.HasInstalledBlock);
    public bool CanInsert => !IsCompleted;

    bool IInsertContainer.IsReady => IsCompleted;
    IReadOnlyList<IInsertableSlot> IInsertContainer.Slots => _slots;

    public void AddSlot(PictureSlotModel slot)
    {
        var (x, y) = slot.LayoutPosition;
        slot.PictureModel = this;
        _map.Add(slot.LayoutPosition, slot);
        _slots.Add(slot);
        Min = new(Math.Min(Min.X, x), Math.Min(Min.Y, y));
        Max = new(Math.Max(Max.X, x), Math.Max(Max.Y, y));
    }

    public void RemoveSlot(PictureSlotModel slot)
    {
        if (_slots.Remove(slot))
            _map.Remove(slot.LayoutPosition);
    }

    public bool TryGetSlot(int x, int y, [NotNullWhen(true)] out PictureSlotModel? slot) =>
        _map.TryGetValue(new(x, y), out slot);

    /// <summary>Returns the center of a cell in level space.</summary>
    public Vector2 GetPosition(int x, int y) => Position + new Vector2(x, y) * SLOT_SIZE;

    public override IEnumerable<ISlot> GetAllSlots() => _slots;

    /// <summary>Returns the surrounding cells. The side is an index into <see cref="GridPositions.Around"/>.</summary>
    public override IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot)
    {
        for (var i = 0; i < GridPositions.Around.Count; i++)
            if (_map.TryGetValue(slot.LayoutPosition + GridPositions.Around[i], out var neighbor))
                yield return (neighbor, (Direction)i);
    }

    /// <summary>Collects nothing for a block that is already in its place.</summary>
    public override void FillWithSameBlocks(ISlot target, List<IBlockColorFeature> blocks)
    {
        if (target is PictureSlotModel { CanExtract: true })
            base.FillWithSameBlocks(target, blocks);
    }

    public IEnumerable<ISlot> GetExtractableSlots() => _slots.Where(static slot => slot.CanExtract);

    public IEnumerable<IBlock> GetRemaining() => GetExtractableSlots().Select(static slot => slot.Block!);
}
