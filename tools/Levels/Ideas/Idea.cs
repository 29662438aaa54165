using System.Numerics;
using Kernel.Level;
using Levels.Judging;

namespace Levels.Ideas;

/// <summary>
/// A thought that wins, as small proven levels. Each is a file in this folder: its first line says the thought, the second
/// what takes the difficulty away, and every further line is a <see cref="Sketch"/>; the first one is the lesson.
/// </summary>
/// <param name="DisarmedBy">A mechanic to remove, "layers", "slots" for a longer conveyor, or "mirror".</param>
sealed record Idea(string Name, string Thought, string DisarmedBy, IReadOnlyList<Sketch> Sketches)
{
    public static IReadOnlyDictionary<string, Idea> All { get; } =
        Directory
            .GetFiles(Path.Combine(AppContext.BaseDirectory, "Ideas"), "*.txt")
            .Select(Read)
            .ToDictionary(idea => idea.Name);

    /// <summary>Returns a copy of a level in which the idea is not needed.</summary>
    public LevelData Disarm(LevelData level)
    {
        const int MoreSlots = 3;
        if (Disarming.All.ContainsKey(DisarmedBy))
            return Disarming.Without(level, DisarmedBy) ?? level;
        var copy = LevelData.Parse(level.ToText());
        switch (DisarmedBy)
        {
            case "slots":
                copy.AmountSlots += MoreSlots;
                break;
            case "layers":
                copy.CellBlocks.ForEach(container => container.CoveredIds.Clear());
                break;
            case "mirror":
                // The conveyor stays as it is, so that it passes the containers in another order.
                copy.CellBlocks.ForEach(container => container.Position *= new Vector3(-1, 1, 1));
                LevelOverlaps.Compute(copy);
                break;
        }
        return copy;
    }

    static Idea Read(string path)
    {
        const string Prefix = "Disarmed by: ";
        var lines = File.ReadAllLines(path);
        return new(
            Path.GetFileNameWithoutExtension(path),
            lines[0],
            lines[1][Prefix.Length..],
            [.. lines.Skip(2).Where(line => line != "").Select(Sketch.Parse)]
        );
    }
}
