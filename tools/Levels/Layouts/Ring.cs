using System.Numerics;
using Kernel.Conveyor;
using Kernel.Level;

namespace Levels.Layouts;

/// <summary>
/// Converts the picture of a conveyor into segments. It runs rightwards through the start, or leftwards if it has side
/// branches, since those can only leave to a rider's right.
/// </summary>
sealed class Ring(IReadOnlyList<string> rows, LevelData level)
{
    const char Empty = '.',
        Start = 'S',
        Branch = '+';

    // Counter-clockwise; rows grow downwards.
    static readonly Vector2Int[] Directions = [new(1, 0), new(0, -1), new(-1, 0), new(0, 1)];

    readonly Dictionary<Vector2Int, ConveyorSegmentData> _segments = [];

    /// <summary>A cell with the directions in which a rider enters and leaves it.</summary>
    readonly record struct Step(Vector2Int Cell, int Entry, int Exit);

    public static void Build(IReadOnlyList<string> rows, LevelData level) => new Ring(rows, level).Build();

    void Build()
    {
        var lap = WalkLap();
        var segments = lap.ConvertAll(Add);
        for (var i = 0; i < lap.Count; i++)
        {
            var (before, next) = (segments[(i + lap.Count - 1) % lap.Count], segments[(i + 1) % lap.Count]);
            segments[i].Links.AddRange([Link(SegmentLinkType.Input, before), Link(SegmentLinkType.Output, next)]);
        }
        for (var i = 1; i < lap.Count; i++)
            if (char.IsDigit(At(lap[i].Cell)) && At(lap[i].Cell) == At(lap[i - 1].Cell))
                AddPortals(segments[i - 1], segments[i]);
        foreach (var step in lap)
        {
            var right = (step.Exit + 3) % 4;
            var side = step.Cell + Directions[right];
            if (At(side) == Branch && !_segments.ContainsKey(side))
                AddBranch(step.Cell, right);
        }
    }

    List<Step> WalkLap()
    {
        var start = Find(Start).Single();
        var way = Find(Branch).Any() ? 2 : 0;
        var lap = new List<Step> { new(start, way, way) };
        for (var cell = start + Directions[way]; cell != start; cell += Directions[way])
        {
            var entry = way;
            if (char.IsDigit(At(cell)))
            {
                lap.Add(new(cell, way, way));
                cell = Find(At(cell)).Single(other => other != cell);
                way = Enumerable.Range(0, 4).Single(exit => At(cell + Directions[exit]) != Empty);
                entry = way;
            }
            else
                way = ExitsOf(entry).Single(exit => At(cell + Directions[exit]) is not (Empty or Branch));
            lap.Add(new(cell, entry, way));
        }
        return lap;
    }

    void AddPortals(ConveyorSegmentData entrance, ConveyorSegmentData exit)
    {
        entrance.Type = SegmentType.Portal;
        entrance.Links[1] = new() { Type = SegmentLinkType.Portal };
        exit.Type = SegmentType.PortalFlip;
        exit.Rotation = (exit.Rotation + 2) % 4;
        exit.Links[0] = new() { Type = SegmentLinkType.Portal };
        foreach (var (owner, partner) in new[] { (entrance, exit), (exit, entrance) })
            level.ConveyorPortals.Add(
                new()
                {
                    ID = level.GetNextInstanceId(),
                    OwnerID = owner.ID,
                    LinkedSegmentID = partner.ID,
                }
            );
    }

    void AddBranch(Vector2Int cell, int way)
    {
        List<ConveyorSegmentData> path = [_segments[cell]];
        for (cell += Directions[way]; At(cell) == Branch; cell += Directions[way])
        {
            var entry = way;
            way = ExitsOf(entry).Single(exit => At(cell + Directions[exit]) != Empty);
            path.Add(Add(new(cell, entry, way)));
        }
        path.Add(_segments[cell]);
        path[0].Type = SegmentType.TShape;
        path[^1].Type = SegmentType.TShapeFlip;
        foreach (var (before, next) in path.Zip(path.Skip(1)))
        {
            before.Links.Add(Link(SegmentLinkType.Output, next));
            next.Links.Add(Link(SegmentLinkType.Input, before));
        }
    }

    ConveyorSegmentData Add(Step step)
    {
        var (cell, entry, exit) = step;
        var middle = new Vector2(rows[0].Length - 1, rows.Count - 1) / 2;
        var type =
            entry == exit ? SegmentType.Line
            : exit == (entry + 1) % 4 ? SegmentType.Corner
            : SegmentType.CornerFlip;
        var segment = new ConveyorSegmentData
        {
            ID = level.GetNextInstanceId(),
            Type = type,
            Rotation = type == SegmentType.CornerFlip ? (entry + 2) % 4 : entry,
            IsStart = At(cell) == Start,
            Position = new Vector2(cell.X - middle.X, middle.Y - cell.Y) * LevelModel.SEGMENT_SIZE,
        };
        level.ConveyorSegments.Add(segment);
        _segments.Add(cell, segment);
        return segment;
    }

    static SegmentLink Link(SegmentLinkType type, ConveyorSegmentData to) => new() { Type = type, LinkedId = to.ID };

    static int[] ExitsOf(int entry) => [entry, (entry + 1) % 4, (entry + 3) % 4];

    char At(Vector2Int cell) =>
        cell.Y >= 0 && cell.Y < rows.Count && cell.X >= 0 && cell.X < rows[cell.Y].Length
            ? rows[cell.Y][cell.X]
            : Empty;

    IEnumerable<Vector2Int> Find(char sign) =>
        from row in rows.Index()
        from cell in row.Item.Index()
        where cell.Item == sign
        select new Vector2Int(cell.Index, row.Index);
}
