using System.Numerics;
using Kernel.Level;
using Kernel.Tests.Level;
using Kernel.Tests.Mechanics;

/// <summary>Builds a level with any number of containers along a large conveyor of 120 slots.</summary>
static class CrowdedLevel
{
    public const int Slots = 120;
    public const int PlayableContainers = 40;
    const int Ring = 20;

    /// <param name="cells">The first container's cells. Colors increase by one with each further container.</param>
    public static TestLevel Make(int containers, string cells)
    {
        var level = new TestLevel(Ring, Ring, Slots);
        for (var i = 0; i < containers; i++)
        {
            var at = i * (level.Segments.Count - 3) / containers;
            level.Container(Shift(cells, i, containers), at, at + 1, at + 2);
        }
        return level;
    }

    /// <summary>
    /// Builds 40 full containers of nine cells, in five columns inside a conveyor that fills the screen.
    /// </summary>
    public static TestLevel MakePlayable()
    {
        const int columns = 5,
            width = 12,
            height = 20;
        var pitch = new Vector2(2.25f, 2.55f);
        var center = new Vector2(width - 1, 1 - height) * LevelModel.SEGMENT_SIZE / 2;
        var middleCell = new Vector2(columns - 1, PlayableContainers / columns - 1) / 2;
        var level = new TestLevel(width, height, Slots);
        for (var i = 0; i < PlayableContainers; i++)
        {
            var position = center + (new Vector2(i % columns, i / columns) - middleCell) * pitch;
            var nearest = Enumerable
                .Range(0, level.Segments.Count)
                .OrderBy(segment => Vector2.Distance(level.Segments[segment].Position, position))
                .Take(3);
            var cells = Shift("0:1 0:1 0:1/0:2 0:2 0:2/0:3 0:3 0:3", i, PlayableContainers);
            level.Container(cells, [.. nearest]).Position = new(position, 0);
        }
        return level;
    }

    /// <summary>Builds a square picture in which every block lies one stripe off.</summary>
    public static LevelData MakePicture(int size = 20)
    {
        const int Colors = 10;
        var ring = size * 3 / 4 + 3;
        var level = new FieldBuilder(new(ring, ring, Slots));
        var rows = Enumerable
            .Range(0, size)
            .Select(y =>
                string.Join(
                    ' ',
                    Enumerable
                        .Range(0, size)
                        .Select(x => (x / 2 + 3 * (y / 2)) % Colors)
                        .Select(color => $"{color}:{(color + 1) % Colors}")
                )
            );
        level.Picture(string.Join('/', rows));
        return level.Data;
    }

    static string Shift(string cells, int by, int colors) =>
        string.Concat(cells.Select(c => char.IsDigit(c) ? ((c - '0' + by) % colors).ToString() : c.ToString()));
}
