using System.Numerics;
using System.Text.RegularExpressions;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.MysteryBlocks;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Mechanics.Towers;
using Kernel.Tests.Level;

namespace Kernel.Tests.Mechanics;

/// <summary>
/// Builds a level with block and field mechanics on a ring of 7 × 7 by default. A block is its color and any
/// of: o (cylinder), s (spring), b (in a box), h (hidden), m (mystery), p (under plague), ! (bomb). "_" is no block.
/// </summary>
sealed class FieldBuilder(TestLevel? basis = null)
{
    readonly TestLevel _level = basis ?? new TestLevel(7, 7, slots: 16).StartAt(15);

    public TestLevel Level => _level;
    public LevelData Data => _level.Data;
    public List<ConveyorSegmentData> Segments => _level.Segments;
    public int BombSeconds { get; init; } = 60;

    /// <param name="cells">Rows separated by "/"; each cell is "required" or "required:block".</param>
    public ContainerData Container(string cells, float x = 2, float y = -1.9f)
    {
        var entries = cells.Split(' ', '/').Select(cell => cell.Split(':')).ToList();
        var container = _level.Container(Regex.Replace(cells, @"(\d+)[^ /]*", "$1"));
        container.Position = new(x, y, 0);
        container.AddObservationSegment(NearestSegments(new(x, y)));
        foreach (var (slot, entry) in Data.CellSlots.TakeLast(entries.Count).Zip(entries))
        {
            slot.Shape = ShapeOf(entry[0]);
            Fill(slot.ID, entry.ElementAtOrDefault(1) ?? "_");
        }
        return container;
    }

    /// <param name="layers">From the bottom up. Each layer is centered on the tower.</param>
    public TowerData Tower(Vector2 center, params string[] layers)
    {
        var tower = Add(new TowerData { Position = center });
        var placed = new List<(TowerSlotData Slot, Vector2 At)>();
        foreach (var (layer, text) in layers.Index())
        {
            var cells = Cells(text).ToList();
            var offset = new Vector2(-cells[^1].At.X, cells[^1].At.Y) / 2;
            tower.LayersOffsets.Add(new() { LayerIndex = layer, Offset = offset * LevelModel.BLOCK_OFFSET });
            foreach (var (cell, block) in cells)
            {
                var slot = Add(
                    new TowerSlotData
                    {
                        OwnerId = tower.ID,
                        Layer = layer,
                        Coord = new(cell.X, -cell.Y),
                    }
                );
                var at = offset + new Vector2(cell.X, -cell.Y);
                slot.CoveredIds.AddRange(
                    placed
                        .Where(lower => Vector2.Abs(lower.At - at) is { X: < 1, Y: < 1 })
                        .Select(lower => lower.Slot.ID)
                );
                placed.Add((slot, at));
                Fill(slot.ID, block);
            }
        }
        return tower;
    }

    /// <param name="rows">Each row from its front.</param>
    public FigureGeneratorData FigureGenerator(Vector2 position, string rows, int activeColumns = 1, float rotation = 0)
    {
        var cells = Cells(rows).ToList();
        var generator = Add(
            new FigureGeneratorData
            {
                Position = position,
                Size = cells[^1].At + new Vector2Int(1, 1),
                HiddenLineX = activeColumns,
                Rotation = rotation,
            }
        );
        foreach (var (_, block) in cells)
            Fill(Add(new FigGeneratorSlotData { OwnerId = generator.ID }).ID, block);
        return generator;
    }

    public GeneratorData Generator(Vector2 position, Direction[] sides, params string[] containers)
    {
        var generator = Add(new GeneratorData { Position = position });
        foreach (var side in sides)
        {
            var area = new GeneratorSpawnAreaData { Direction = side };
            area.SegmentIds.AddRange(NearestSegments(position + 2.4f * side.ToVector()));
            generator.SpawnAreas.Add(area);
        }
        foreach (var cells in containers)
        {
            var container = Container(cells, position.X, position.Y);
            container.Generator = true;
            generator.Containers.Add(container.ID);
        }
        return generator;
    }

    /// <param name="cells">Rows from the top, as for a container. The picture is centered in the ring.</param>
    public void Picture(string cells)
    {
        var all = Cells(cells).ToList();
        var last = all[^1].At;
        var box = Add(
            new PictureBoxData
            {
                Position =
                    Segments.Select(segment => segment.Position).Aggregate(Vector2.Add) / Segments.Count
                    - new Vector2(last.X, last.Y) * PictureBoxModel.HALF_SLOT_SIZE,
            }
        );
        foreach (var (at, cell) in all)
        {
            var entry = cell.Split(':');
            var slot = Add(
                new PictureSlotData
                {
                    OwnerId = box.ID,
                    Coord = new(at.X, last.Y - at.Y),
                    Color = ColorOf(entry[0]),
                }
            );
            slot.SegmentIds.AddRange(
                NearestSegments(box.Position + new Vector2(slot.Coord.X, slot.Coord.Y) * PictureBoxModel.SLOT_SIZE)
            );
            Fill(slot.ID, entry.ElementAtOrDefault(1) ?? "_");
        }
    }

    public void Painter(int segment, params int[] colors)
    {
        var type =
            Segments[segment].Rotation % 2 == 0 ? ConveyorPainterType.Horizontal : ConveyorPainterType.VerticalLeft;
        Put(new ConveyorPainterData { PainterType = type }, Segments[segment].ID).Colors.AddRange(colors);
    }

    public void Lever(float x, float y) =>
        Data.Reverser = new() { ID = Data.GetNextInstanceId(), Position = new(x, y) };

    /// <summary>Adds a branch that cuts the upper right corner, as long as the way around it.</summary>
    /// <returns>The branch's segments.</returns>
    public ConveyorSegmentData[] Fork()
    {
        var (fork, junction) = (Segments[4], Segments[8]);
        ConveyorSegmentData[] branch =
        [
            Add(
                new ConveyorSegmentData
                {
                    Type = SegmentType.Line,
                    Rotation = 3,
                    Position = fork.Position with { Y = Segments[7].Position.Y },
                }
            ),
            Add(
                new ConveyorSegmentData
                {
                    Type = SegmentType.Corner,
                    Rotation = 3,
                    Position = fork.Position with { Y = junction.Position.Y },
                }
            ),
            Add(
                new ConveyorSegmentData
                {
                    Type = SegmentType.Line,
                    Position = junction.Position with { X = Segments[5].Position.X },
                }
            ),
        ];
        ConveyorSegmentData[] way = [fork, .. branch, junction];
        for (var i = 1; i < way.Length; i++)
        {
            way[i - 1].Links.Add(new() { Type = SegmentLinkType.Output, LinkedId = way[i].ID });
            way[i].Links.Add(new() { Type = SegmentLinkType.Input, LinkedId = way[i - 1].ID });
        }
        fork.Type = SegmentType.TShape;
        junction.Type = SegmentType.TShapeFlip;
        return branch;
    }

    public T Add<T>(T record)
        where T : ObjectData
    {
        record.ID = Data.GetNextInstanceId();
        Data.AddObject(record);
        return record;
    }

    public T Put<T>(T record, int ownerId)
        where T : FeatureOwnerData
    {
        record.ID = Data.GetNextInstanceId();
        record.OwnerID = ownerId;
        Data.AddFeature(record);
        return record;
    }

    static IEnumerable<(Vector2Int At, string Cell)> Cells(string rows) =>
        rows.Split('/').SelectMany((row, y) => row.Split(' ').Select((cell, x) => (new Vector2Int(x, y), cell)));

    static int ColorOf(string block) => int.Parse(string.Concat(block.TakeWhile(char.IsDigit)));

    static BlockShape ShapeOf(string block) =>
        block.Contains('o') || block.Contains('!') ? BlockShape.Cylinder : BlockShape.Box;

    IEnumerable<int> NearestSegments(Vector2 position) =>
        Segments.OrderBy(segment => Vector2.Distance(segment.Position, position)).Take(2).Select(segment => segment.ID);

    void Fill(int slotId, string text)
    {
        if (text == "_")
            return;
        var block = new BlockColorData
        {
            Color = ColorOf(text),
            Shape = ShapeOf(text),
            Spring = text.Contains('s'),
        };
        var isHidden = text.Contains('h');
        Put<FeatureOwnerData>(
            text.Contains('b') ? new BlockBoxData { Block = block, Hidden = isHidden }
                : text.Contains('m') ? new BlockMysteryData { Block = block, Hidden = isHidden }
                : text.Contains('!') ? new BombColorData { Block = block, Lifetime = BombSeconds }
                : isHidden ? new BlockHiddenData { Block = block }
                : block,
            slotId
        );
        if (text.Contains('p'))
            Put(new PlagueFigureData(), slotId);
    }
}
