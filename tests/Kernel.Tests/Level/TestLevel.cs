using System.Numerics;
using Engine;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;

namespace Kernel.Tests.Level;

/// <summary>A small level: a clockwise ring of segments, numbered from its upper left corner, and the containers a test asks for.</summary>
sealed class TestLevel
{
    readonly Vector2Int _size;

    public TestLevel(int width = 3, int height = 3, int slots = 4)
    {
        _size = new(width, height);
        Data.AmountSlots = slots;
        var count = 2 * (width + height) - 4;
        for (var i = 0; i < count; i++) Segments.Add(new() { ID = Data.GetNextInstanceId() });
        for (var i = 0; i < count; i++) Place(i);
        Segments[0].IsStart = true;
    }

    public LevelData Data { get; } = new();
    public List<ConveyorSegmentData> Segments => Data.ConveyorSegments;

    /// <param name="cells">Rows parted by "/", cells by blanks: the colour a cell wants, and that of the block in it: "1:2 1/0 0:0".</param>
    /// <param name="segments">Where the container takes blocks from.</param>
    public ContainerData Container(string cells, params int[] segments)
    {
        var rows = cells.Split('/');
        var container = new ContainerData
        {
            ID = Data.GetNextInstanceId(),
            Size = new(rows[0].Split(' ').Length, rows.Length),
            Position = new(_size.X * LevelModel.SEGMENT_SIZE / 2, -_size.Y * LevelModel.SEGMENT_SIZE / 2, 0),
        };
        foreach (var segment in segments.DefaultIfEmpty(0)) container.SegmentIds.Add(Segments[segment].ID);
        Data.CellBlocks.Add(container);
        foreach (var cell in rows.SelectMany(row => row.Split(' ')))
        {
            var colors = cell.Split(':');
            var slot = new ContainerSlotData { ID = Data.GetNextInstanceId(), OwnerID = container.ID, Color = int.Parse(colors[0]) };
            Data.CellSlots.Add(slot);
            if (colors.Length > 1) Data.BlockColors.Add(new() { ID = Data.GetNextInstanceId(), OwnerID = slot.ID, Color = int.Parse(colors[1]) });
        }
        return container;
    }

    public LevelModel Build()
    {
        var level = Load(Data);
        level.UserProcesses = 1;
        return level;
    }

    public static LevelModel Load(LevelData data)
    {
        var level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        level.SetData(data);
        level.Initialize();
        return level;
    }

    /// <summary>Puts a new block on a slot of the conveyor.</summary>
    public static BlockColorModel Ride(LevelModel level, int slot, int color)
    {
        var block = new BlockColorData { ID = level.GetNextInstanceId(), OwnerID = level.Conveyor.Slots[slot].ID, Color = color }.ToModel();
        level.AddFeature(block);
        return block;
    }

    void Place(int i)
    {
        var (right, down) = (_size.X - 1, _size.Y - 1);
        var (column, row, side) = i switch
        {
            _ when i < right => (i, 0, 0),
            _ when i < right + down => (right, i - right, 1),
            _ when i < 2 * right + down => (2 * right + down - i, down, 2),
            _ => (0, 2 * (right + down) - i, 3),
        };
        var isCorner = i == 0 || i == right || i == right + down || i == 2 * right + down;
        var segment = Segments[i];
        segment.Position = new Vector2(column, -row) * LevelModel.SEGMENT_SIZE;
        segment.Type = isCorner ? SegmentType.CornerFlip : SegmentType.Line;
        segment.Rotation = isCorner ? 3 - side : (4 - side) % 4;
        segment.Links.Add(new() { Type = SegmentLinkType.Input, LinkedId = Segments[(i + Segments.Count - 1) % Segments.Count].ID });
        segment.Links.Add(new() { Type = SegmentLinkType.Output, LinkedId = Segments[(i + 1) % Segments.Count].ID });
    }
}
