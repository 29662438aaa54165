using Kernel.Level;
using Levels.Making;
using Levels.Proofs;
using Levels.Search;

namespace Levels;

/// <summary>
/// Generates the gallery's levels from <c>Making/Gallery.txt</c>. All misplaced groups of a picture are equally large
/// and the conveyor holds two, so a player who taps what has a free place always wins. Most random taps win too.
/// </summary>
static class GalleryPictures
{
    const int MinGroups = 8,
        MaxGroups = 30,
        Attempts = 400,
        Games = 200,
        EasyWins = 70;
    const float MinDensity = 0.4f;

    /// <summary>Generates the missing pictures. Delete a file to replace it.</summary>
    public static int Run()
    {
        var failures = 0;
        var text = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Making/Gallery.txt"));
        foreach (var picture in text.Split("# ").Skip(1))
        {
            var lines = picture.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            var file = LevelFile.Of($"pictures/{lines[0].Split(' ')[0]}");
            if (File.Exists(file.Path))
                continue;
            var outcome = Make(file, lines[1..]);
            Console.WriteLine($"{lines[0]}  {outcome ?? "no level found"}");
            failures += outcome == null ? 1 : 0;
        }
        return Math.Min(failures, 1);
    }

    static string? Make(LevelFile file, string[] rows)
    {
        var level = Mosaic.Lay(rows);
        var random = new Random(int.Parse(file.Name));
        for (var size = Math.Clamp(level.PictureSlots.Count / 22, 3, 7); size > 1; size--)
        {
            var groups = Enumerable
                .Range(0, Attempts)
                .Select(_ => Scramble(level, size, random))
                .MaxBy(found => found.Count)!;
            if (groups.Count < MinGroups)
                continue;
            Fill(level, groups);
            var slots = FindSlots(
                level,
                Math.Max(2 * size + 1, (int)MathF.Ceiling(level.ConveyorSegments.Count * MinDensity))
            );
            if (
                Mosaic.Solve(level, slots) is not { } taps
                || Prover.FindFault(level, new(taps, taps), isStrict: false) != null
            )
                return null;
            file.Write(level, new(taps, taps));
            return $"{slots} slots, {taps.Count} taps of {size} blocks";
        }
        return null;
    }

    /// <summary>Finds the shortest conveyor on which a child wins who taps at random.</summary>
    public static int FindSlots(LevelData level, int least)
    {
        var plan = BoardPlan.Of(level);
        var slots = least;
        while (
            slots < level.ConveyorSegments.Count && Rating.Rate(plan, slots, Bot.Thoughtless, Games, seed: 1) < EasyWins
        )
            slots++;
        return slots;
    }

    /// <summary>Swaps the colors of pairs of groups. Groups that would join over a side or corner are left alone.</summary>
    static List<Group> Scramble(LevelData level, int size, Random random)
    {
        var left = Carve(level, size, random);
        List<Group> swapped = [];
        while (left.Count > 1 && swapped.Count < MaxGroups)
        {
            var color = left.CountBy(group => group.Color).MaxBy(kind => kind.Value).Key;
            var first = left.First(group => group.Color == color);
            left.Remove(first);
            if (
                left.Find(other => other.Color != color && Fits(first, other.Color) && Fits(other, color))
                is not { } second
            )
                continue;
            left.Remove(second);
            swapped.AddRange([first with { Color = second.Color }, second with { Color = color }]);
        }
        return swapped;

        bool Fits(Group group, int color) => !swapped.Exists(other => other.Color == color && other.Touches(group));
    }

    /// <summary>Cuts the picture into connected groups of one color, in random order.</summary>
    static List<Group> Carve(LevelData level, int size, Random random)
    {
        var free = level.PictureSlots.ToDictionary(slot => slot.Coord, slot => slot.Color);
        List<Group> groups = [];
        foreach (var seed in level.PictureSlots.OrderBy(_ => random.Next()).Where(slot => free.ContainsKey(slot.Coord)))
        {
            List<Vector2Int> cells = [seed.Coord];
            for (var i = 0; i < cells.Count && cells.Count < size; i++)
            {
                var from = cells[i];
                var next = from.GetNeighborFull()
                    .Where(cell => cell.X == from.X || cell.Y == from.Y)
                    .Where(cell => free.GetValueOrDefault(cell, -1) == seed.Color && !cells.Contains(cell));
                cells.AddRange([.. next.Take(size - cells.Count)]);
            }
            if (cells.Count < size)
                continue;
            cells.ForEach(cell => free.Remove(cell));
            groups.Add(new(cells, seed.Color));
        }
        return groups;
    }

    static void Fill(LevelData level, List<Group> groups)
    {
        foreach (var slot in level.PictureSlots)
            level.BlockColors.Add(
                new()
                {
                    ID = level.GetNextInstanceId(),
                    OwnerID = slot.ID,
                    Color = groups.Find(group => group.Cells.Contains(slot.Coord))?.Color ?? slot.Color,
                }
            );
    }

    sealed record Group(List<Vector2Int> Cells, int Color)
    {
        public bool Touches(Group other) =>
            Cells.Exists(a => other.Cells.Exists(b => Math.Abs(a.X - b.X) <= 1 && Math.Abs(a.Y - b.Y) <= 1));
    }
}
