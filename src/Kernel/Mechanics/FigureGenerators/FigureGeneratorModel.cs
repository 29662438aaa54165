using System.Numerics;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.FigureGenerators;

/// <summary>A grid whose rows are queues of blocks. Column 0 is the front.</summary>
public sealed class FigureGeneratorModel(FigureGeneratorData data)
    : GridContainerBase<FigureGeneratorData>(data),
        IBlockSource,
        IRect2D,
        IFieldPart
{
    const float Cell = ContainerModel.SLOT_SIZE,
        HalfCell = Cell / 2;

    // The length of the housing behind the preview column.
    const float HousingLength = 1.47f,
        EdgeInset = 0.238f;

    readonly List<FigGeneratorSlotModel> _slots = [];

    public static Vector2 CenterOffset => new(-0.734f, 0);

    public override LevelObjectType ObjectType => LevelObjectType.FigureGenerator;
    public int Layer => Data.Layer;
    public float Rotation => Data.Rotation;
    public Vector2 Position => Data.Position;
    public Vector2Int Size => Data.Size;

    /// <inheritdoc cref="FigureGeneratorData.HiddenLineX"/>
    public int HiddenLineX => Data.HiddenLineX;

    /// <summary>The cells row by row, each row from its front.</summary>
    public IReadOnlyList<FigGeneratorSlotModel> Slots => _slots;
    public IEnumerable<FigGeneratorSlotModel> AvailableSlots => _slots.Where(static slot => slot.IsClickable);

    /// <summary>The last result of <see cref="CountFullHiddenSlots"/>.</summary>
    public int LastCountSlots { get; private set; }

    /// <summary>The local x of the front edge of column 0.</summary>
    public float FrontX => (HiddenLineX + 0.75f) * HalfCell;
    public Bounds? FieldBounds => CreateRect2D(local: false).ToFieldBounds();

    public void AddAndSetupSlot(FigGeneratorSlotModel slot)
    {
        slot.OwnerModel = this;
        SetupSlot(_slots.Count, slot);
        _slots.Add(slot);
    }

    /// <summary>Lays all cells out again after the record has changed.</summary>
    public void UpdateSlotsMap()
    {
        for (var i = 0; i < _slots.Count; i++)
            SetupSlot(i, _slots[i]);
    }

    public void ClearSlotsAndSlotsMap() => _slots.Clear();

    /// <summary>Counts the filled cells behind the clickable columns.</summary>
    public int CountFullHiddenSlots()
    {
        LastCountSlots = _slots.Count(static slot => !slot.IsClickable && slot.Features.Count > 0);
        return LastCountSlots;
    }

    /// <summary>Returns whether any row has an empty cell in front of a filled one.</summary>
    public bool CanRearrangeBlocks()
    {
        for (var i = 1; i < _slots.Count; i++)
            if (i % Size.X != 0 && _slots[i].Features.Count > 0 && _slots[i - 1].Features.Count == 0)
                return true;
        return false;
    }

    public bool IsVisibleSlot(FigGeneratorSlotModel slot) => slot.LayoutPosition.X <= HiddenLineX;

    public float GetHalfExtendedSizeX() => FrontX - EdgeInset;

    public Rect2D CreateRect2D(bool local) =>
        new(
            local ? default : Position,
            CenterOffset,
            2 * GetHalfExtendedSizeX() + Cell + HousingLength,
            Size.Y * Cell,
            float.DegreesToRadians(Rotation)
        );

    public override IEnumerable<ISlot> GetAllSlots() => _slots;

    public override IEnumerable<(ISlot Slot, Direction Side)> GetNeighborEx(ISlot slot)
    {
        for (var side = Direction.Top; side <= Direction.Left; side++)
        {
            var (column, row) = slot.LayoutPosition.GetNeighbor(side);
            var index = row * Size.X + column;
            if (column >= 0 && column < Size.X && row >= 0 && index < _slots.Count)
                yield return (_slots[index], side);
        }
    }

    public IEnumerable<ISlot> GetExtractableSlots() => AvailableSlots;

    public IEnumerable<IBlock> GetRemaining() => _slots.Select(static slot => slot.Block).OfType<IBlock>();

    void SetupSlot(int index, FigGeneratorSlotModel slot)
    {
        var (row, column) = Math.DivRem(index, Size.X);
        var state =
            column < HiddenLineX ? FigGeneratorSlotState.Active
            : column == HiddenLineX ? FigGeneratorSlotState.Hidden
            : FigGeneratorSlotState.Inactive;
        slot.Place(
            new(column, row),
            state,
            new(FrontX - HalfCell - column * Cell, (Size.Y - 1) * HalfCell - row * Cell)
        );
    }
}
