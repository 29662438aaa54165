using System.Numerics;
using Kernel.Conveyor;
using Kernel.Level;

namespace Levels.Layouts;

/// <summary>Converts the picture of a conveyor into segments. It runs rightwards through the start.</summary>
static class Ring
{
    // Counter-clockwise; rows grow downwards.
    static readonly Vector2Int[] Directions = [new(1, 0), new(0, -1), new(-1, 0), new(0, 1)];

    public static void Build(IReadOnlyList<string> rows, LevelData level)
    {
        var cells = Walk(rows);
        var middle = new Vector2(rows[0].Length - 1, rows.Count - 1) / 2;
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            var before = cells[(i + cells.Count - 1) % cells.Count];
            var next = cells[(i + 1) % cells.Count];
            var (entry, exit) = (Array.IndexOf(Directions, cell - before), Array.IndexOf(Directions, next - cell));
            var type =
                entry == exit ? SegmentType.Line
                : exit == (entry + 1) % 4 ? SegmentType.Corner
                : SegmentType.CornerFlip;
            level.ConveyorSegments.Add(
                new()
                {
                    ID = level.GetNextInstanceId(),
                    Type = type,
                    Rotation = type == SegmentType.CornerFlip ? (entry + 2) % 4 : entry,
                    IsStart = i == 0,
                    Position = new Vector2(cell.X - middle.X, middle.Y - cell.Y) * LevelModel.SEGMENT_SIZE,
                }
            );
        }
        for (var i = 0; i < cells.Count; i++)
            level
                .ConveyorSegments[i]
                .Links.AddRange([
                    new()
                    {
                        Type = SegmentLinkType.Input,
                        LinkedId = level.ConveyorSegments[(i + cells.Count - 1) % cells.Count].ID,
                    },
                    new()
                    {
                        Type = SegmentLinkType.Output,
                        LinkedId = level.ConveyorSegments[(i + 1) % cells.Count].ID,
                    },
                ]);
    }

    static List<Vector2Int> Walk(IReadOnlyList<string> rows)
    {
        var y = rows.Index().First(row => row.Item.Contains('S')).Index;
        var start = new Vector2Int(rows[y].IndexOf('S'), y);
        var way = Directions[0];
        var cells = new List<Vector2Int> { start };
        for (var cell = start + way; cell != start; cell += way)
        {
            cells.Add(cell);
            way = Directions.Single(next => next + way != default && IsConveyor(cell + next));
        }
        return cells;

        bool IsConveyor(Vector2Int at) =>
            at.Y >= 0 && at.Y < rows.Count && at.X >= 0 && at.X < rows[at.Y].Length && rows[at.Y][at.X] != '.';
    }
}
