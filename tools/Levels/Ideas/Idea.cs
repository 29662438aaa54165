using System.Numerics;
using Kernel.Level;
using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>
/// A thought that wins, as small proven levels. Each is a file in this folder: its first line says the thought, lines such as
/// "Disarmed by: layers" say what it needs, and every further line is a <see cref="Sketch"/>; the first one is the lesson.
/// </summary>
/// <param name="DisarmedBy">What takes the difficulty out of a level: a key of <see cref="Ways"/>.</param>
sealed record Idea(string Name, string Thought, string DisarmedBy, IReadOnlyList<Sketch> Sketches)
{
    const int MoreSlots = 3;

    static readonly Dictionary<string, Action<LevelData>> Ways = new(
        Ingredient.Removable.Select(ingredient =>
            KeyValuePair.Create<string, Action<LevelData>>(ingredient.Name, level => ingredient.Removal!(level))
        )
    )
    {
        ["slots"] = static level => level.AmountSlots += MoreSlots,
        ["layers"] = static level => level.CellBlocks.ForEach(container => container.CoveredIds.Clear()),
        // The conveyor stays as it is, so that it passes the containers in another order.
        ["mirror"] = static level =>
        {
            level.CellBlocks.ForEach(container => container.Position *= new Vector3(-1, 1, 1));
            LevelOverlaps.Compute(level);
        },
    };

    public static IReadOnlyDictionary<string, Idea> All { get; } =
        Directory
            .GetFiles(Path.Combine(AppContext.BaseDirectory, "Ideas"), "*.txt")
            .Select(path => Parse(Path.GetFileNameWithoutExtension(path), File.ReadAllLines(path)))
            .ToDictionary(idea => idea.Name);

    /// <summary>Whether its careless players may be left with nothing to do although the level is not lost.</summary>
    public bool IsSilent { get; private init; }

    /// <summary>Returns a copy of a level in which the idea is not needed.</summary>
    public LevelData Disarm(LevelData level)
    {
        var copy = LevelData.Parse(level.ToText());
        Ways[DisarmedBy](copy);
        return copy;
    }

    public static Idea Parse(string name, IReadOnlyList<string> lines)
    {
        var idea = new Idea(name, lines[0], "", []);
        foreach (var line in lines.Skip(1).Where(line => line != ""))
            try
            {
                idea = idea.With(line.Split(": ", 2), line);
            }
            catch (Exception ex) when (ex is InvalidDataException or FormatException or InvalidOperationException)
            {
                throw new InvalidDataException($"{name}.txt, \"{line}\": {ex.Message}", ex);
            }
        return Ways.ContainsKey(idea.DisarmedBy) && idea.Sketches.Count > 0
            ? idea
            : throw new InvalidDataException($"{name}.txt needs a line \"Disarmed by: \" and a level");
    }

    /// <summary>Adds what a line says.</summary>
    Idea With(string[] words, string line) =>
        words switch
        {
            ["Disarmed by", var way] when Ways.ContainsKey(way) => this with { DisarmedBy = way },
            ["Disarmed by", _] => throw new InvalidDataException($"Use one of: {string.Join(", ", Ways.Keys.Order())}"),
            ["Losses", "silent"] => this with { IsSilent = true },
            [var slots, _] when int.TryParse(slots, out _) => this with
            {
                Sketches = [.. Sketches, Sketch.Parse(line)],
            },
            _ => throw new InvalidDataException("This is neither a level nor \"Disarmed by: \" or \"Losses: silent\""),
        };
}
