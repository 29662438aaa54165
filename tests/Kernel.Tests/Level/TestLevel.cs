/*
 * Builds level data in code, so that a test can state its board as short text. The constructor
 * lays the conveyor ring, Container adds slots and blocks inside it, and Build turns the result
 * into an initialized LevelModel. All steps write to the same Data and draw IDs from its counter,
 * so the order of calls decides the IDs. Fill Data first and call Build last; Give then adds
 * blocks to the running model.
 */
using System.Numerics;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;

namespace Kernel.Tests.Level;

/// <summary>Builds a small level: a clockwise ring of segments, numbered from the upper left, and containers.</summary>
sealed class TestLevel
{
    readonly Vector2Int _size;

    public TestLevel(int width = 3, int height = 3, int slots = 4)
    {
        _size = new(width, height);
        Data.AmountSlots = slots;
        // The four corners belong to two sides each, hence the 4 taken off: a 3 by 3 ring has 2 *
        // 6 - 4 = 8 segments.
        var count = 2 * (width + height) - 4;
        for (var i = 0; i < count; i++)
            Segments.Add(new() { ID = Data.GetNextInstanceId() });
        // A second loop is needed because Place links each segment to both neighbors by ID, and
        // segment 0 already refers to the last one.
        for (var i = 0; i < count; i++)
            Place(i);
        Segments[0].IsStart = true;
    }

    public LevelData Data { get; } = new();
    public List<ConveyorSegmentData> Segments => Data.ConveyorSegments;

    /// <summary>Makes the given segment the start of the conveyor.</summary>
    public TestLevel StartAt(int segment)
    {
        (Segments[0].IsStart, Segments[segment].IsStart) = (false, true);
        // Only segment 0 loses its flag, so this expects a level whose start is still there.
        // Passing 0 leaves it the start, since the assignments run left to right.
        return this;
    }

    /// <param name="cells">
    /// Rows separated by "/" and cells by spaces. A cell is its color, optionally followed by that of its block:
    /// "1:2 1/0 0:0". Numbers beyond the last color continue with the next shape.
    /// </param>
    /// <param name="segments">The indexes of the segments from which the container takes blocks.</param>
    public ContainerData Container(string cells, params int[] segments)
    {
        // The first row sets the width, so all rows need the same number of cells. "1:2 1/0 0:0"
        // gives a 2 by 2 container with blocks in its first and last cells.
        var rows = cells.Split('/');
        var container = new ContainerData
        {
            ID = Data.GetNextInstanceId(),
            Size = new(rows[0].Split(' ').Length, rows.Length),
            Position = new(_size.X * LevelModel.SEGMENT_SIZE / 2, -_size.Y * LevelModel.SEGMENT_SIZE / 2, 0),
        };
        // Without segments given, the container takes blocks from segment 0.
        foreach (var segment in segments.DefaultIfEmpty(0))
            container.SegmentIds.Add(Segments[segment].ID);
        Data.CellBlocks.Add(container);
        // Slots are added row by row, so a cell's place in CellSlots is its reading order.
        foreach (var cell in rows.SelectMany(row => row.Split(' ')))
        {
            var kinds = cell.Split(':');
            var (color, shape) = KindOf(int.Parse(kinds[0]));
            var slot = new ContainerSlotData
            {
                ID = Data.GetNextInstanceId(),
                OwnerID = container.ID,
                Color = color,
                Shape = shape,
            };
            Data.CellSlots.Add(slot);
            if (kinds.Length > 1)
                Data.BlockColors.Add(Block(Data.GetNextInstanceId(), slot.ID, int.Parse(kinds[1])));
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
        // SetData has to come before Initialize, which works on the data just set. UserProcesses
        // is left as it is here; Build sets it afterwards.
        var level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        level.SetData(data);
        level.Initialize();
        return level;
    }

    /// <summary>Adds a new block to a conveyor slot, the unloader or a cell.</summary>
    public static void Give(LevelModel level, ObjectModel holder, int kind) =>
        level.AddFeature(Block(level.GetNextInstanceId(), holder.ID, kind).ToModel());

    /// <summary>
    /// The remainder is the color and the quotient the shape: BlockKey.Colors itself gives color 0
    /// of shape 1.
    /// </summary>
    static BlockKey KindOf(int number) => new(number % BlockKey.Colors, (BlockShape)(number / BlockKey.Colors));

    static BlockColorData Block(int id, int ownerId, int number) =>
        new()
        {
            ID = id,
            OwnerID = ownerId,
            Color = KindOf(number).Color,
            Shape = KindOf(number).Shape,
        };

    void Place(int i)
    {
        var (right, down) = (_size.X - 1, _size.Y - 1);
        // Walks the top, right, bottom and left sides in turn. With 3 by 3, segment 3 is column 2,
        // row 1, and segment 7 is column 0, row 1.
        var (column, row, side) = i switch
        {
            _ when i < right => (i, 0, 0),
            _ when i < right + down => (right, i - right, 1),
            _ when i < 2 * right + down => (2 * right + down - i, down, 2),
            _ => (0, 2 * (right + down) - i, 3),
        };
        // Each corner is the first segment of its side, so 3 by 3 has corners at 0, 2, 4 and 6.
        var isCorner = i == 0 || i == right || i == right + down || i == 2 * right + down;
        var segment = Segments[i];
        segment.Position = new Vector2(column, -row) * LevelModel.SEGMENT_SIZE;
        segment.Type = isCorner ? SegmentType.CornerFlip : SegmentType.Line;
        segment.Rotation = isCorner ? 3 - side : (4 - side) % 4;
        // Adding Count before the remainder keeps the index of segment 0's predecessor from going
        // negative.
        segment.Links.Add(
            new() { Type = SegmentLinkType.Input, LinkedId = Segments[(i + Segments.Count - 1) % Segments.Count].ID }
        );
        segment.Links.Add(new() { Type = SegmentLinkType.Output, LinkedId = Segments[(i + 1) % Segments.Count].ID });
    }
}
