using System.Numerics;
using Kernel.Level;
using Kernel.Mechanics.FigureGenerators;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>
/// Moves the blocks of some taps into a figure generator. Each group goes to the ends of adjacent rows, so that it
/// reaches the front as one.
/// </summary>
/// <remarks>In a sketch, "figures r/gg" has two groups, the first one in front.</remarks>
sealed class FigureGenerator() : Ingredient("figures", Effect.None)
{
    const int Rows = 3,
        MinGroups = 3,
        MaxGroups = 5;

    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData>? Removal => null;

    public override bool Dress(Dressing dressing)
    {
        // Groups of one kind could meet at the front and be taken together.
        var steps = dressing
            .Shuffled(dressing.MovableSteps(Rows))
            .DistinctBy(dressing.KindOf)
            .Take(MaxGroups)
            .OrderBy(step => step.Index)
            .ToList();
        if (steps.Count < MinGroups)
            return false;
        foreach (var (step, cells) in steps.Zip(Add(dressing.Level, steps.Select(step => step.Taken.Count))))
            dressing.Move(step, cells);
        return true;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.TakeGroups(dressing.Random.Next(MinGroups, MaxGroups + 1)) is { Count: >= MinGroups } groups
        && dressing.AddExtra(Name, string.Join('/', groups));

    public override void Write(SketchWriter writer, string value)
    {
        var groups = value.Split('/');
        foreach (var (group, cells) in groups.Zip(Add(writer.Level, groups.Select(group => group.Length))))
            writer.Fill(cells, group);
    }

    /// <summary>Adds a generator, and returns the cells of each group.</summary>
    static List<List<FigGeneratorSlotData>> Add(LevelData level, IEnumerable<int> groupSizes)
    {
        var lengths = new int[Rows];
        var places = groupSizes.Select(count => Append(lengths, count)).ToList();
        var generator = new FigureGeneratorData { Size = new(Math.Max(2, lengths.Max()), Rows) };
        var bounds = new FigureGeneratorModel(generator).FieldBounds!.Value;
        generator.Position = level.FindRoom(bounds.Size.AsVector2()) - bounds.Center.AsVector2();
        level.Add(generator);
        var cells = Enumerable
            .Range(0, generator.Size.X * Rows)
            .Select(_ => level.Add(new FigGeneratorSlotData { OwnerId = generator.ID }))
            .ToList();
        return places.ConvertAll(group => group.ConvertAll(place => cells[place.Y * generator.Size.X + place.X]));
    }

    /// <summary>Lengthens the shortest run of adjacent rows by one, and returns the new cells.</summary>
    static List<Vector2Int> Append(int[] lengths, int count)
    {
        var first = Enumerable.Range(0, Rows - count + 1).MinBy(row => lengths.Skip(row).Take(count).Sum());
        return [.. Enumerable.Range(first, count).Select(row => new Vector2Int(lengths[row]++, row))];
    }
}
