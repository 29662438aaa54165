using System.Numerics;
using Kernel.Blocks;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.Towers;

/// <summary>Layers of cells. A cell is removed together with its block, which uncovers those below.</summary>
public sealed class TowerModel(TowerData data) : GridContainerBase<TowerData>(data), IBlockSource, ICoverableGrid
{
    readonly List<TowerSlotModel> _slots = [];
    readonly Dictionary<int, TowerSlotModel> _byId = [];
    readonly Dictionary<(int Layer, Vector2Int Position), TowerSlotModel> _byPlace = [];

    public override LevelObjectType ObjectType => LevelObjectType.Tower;
    public Vector2 Position => Data.Position;
    public IReadOnlyList<TowerSlotModel> Slots => _slots;
    public bool IsActive => _slots.Count > 0;

    public Vector2 GetLayerOffset(int layer) =>
        Data.TryFindLayerOffset(layer, out var offset) ? offset.Offset : default;

    public void AddSlot(TowerSlotModel slot)
    {
        slot.TowerModel = this;
        _byId.Add(slot.ID, slot);
        _byPlace.Add((slot.Layer, slot.LayoutPosition), slot);
        _slots.Add(slot);
    }

    /// <summary>Removes a cell and uncovers those below it. Its features are left as they are.</summary>
    public void RemoveSlot(TowerSlotModel slot)
    {
        if (!_byId.Remove(slot.ID))
            return;
        _slots.Remove(slot);
        _byPlace.Remove((slot.Layer, slot.LayoutPosition));
        foreach (var id in slot.CoveredIds)
            _byId.GetValueOrDefault(id)?.RemoveOverlap(slot.ID);
    }

    public override IEnumerable<ISlot> GetAllSlots() => _slots;

    /// <summary>
    /// Returns the adjacent cells of the same layer. Rows grow upwards, so top and bottom are exchanged.
    /// </summary>
    public override IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot)
    {
        for (var side = Direction.Top; side <= Direction.Left; side++)
            if (_byPlace.TryGetValue((slot.Layer, slot.LayoutPosition.GetNeighbor(side)), out var neighbor))
                yield return (neighbor, side.Flip(flipX: false, flipY: true));
    }

    public IEnumerable<ISlot> GetExtractableSlots() =>
        _slots.Where(static slot =>
            slot.IsAvailable || !slot.IsOverlapped && slot.GetFeature<IBlockerFeature>() is { GivesWay: true }
        );

    public IEnumerable<IBlock> GetRemaining() =>
        _slots
            .OrderByDescending(static slot => slot.Layer)
            .ThenBy(static slot => slot.Block is not IBlockColorFeature)
            .Select(static slot => slot.Block)
            .OfType<IBlock>();

    /// <summary>Returns all cells if the rectangle touches the footprint of the bottom layer, otherwise none.</summary>
    public IEnumerable<ISlot> GetSlotsUnder(Rect2D rect)
    {
        var centers = _slots.Where(static slot => slot.Layer <= 0).Select(static slot => slot.Position).ToList();
        if (centers.Count == 0)
            return [];
        var (min, max) = (centers.Aggregate(Vector2.Min), centers.Aggregate(Vector2.Max));
        var size = max - min + new Vector2(LevelModel.BLOCK_OFFSET);
        return rect.Intersects(new((min + max) / 2, size.X, size.Y)) ? _slots : [];
    }
}
