using System.Numerics;
using Kernel.Mechanics.FigureGenerators;

namespace Levels.Making.Ingredients;

/// <summary>
/// Moves the blocks of some taps into a figure generator. Each group goes to the ends of adjacent rows, so that it
/// reaches the front as one.
/// </summary>
sealed class FigureGenerator : Ingredient
{
    const int Rows = 3,
        MinGroups = 3,
        MaxGroups = 5;

    public override DressingStage Stage => DressingStage.Blocks;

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
        var lengths = new int[Rows];
        var places = steps.ConvertAll(step => Append(lengths, step.Taken.Count));

        var generator = new FigureGeneratorData { Size = new(Math.Max(2, lengths.Max()), Rows) };
        var bounds = new FigureGeneratorModel(generator).FieldBounds!.Value;
        generator.Position = dressing.Level.FindRoom(bounds.Size.AsVector2()) - bounds.Center.AsVector2();
        dressing.Add(generator);
        var cells = Enumerable
            .Range(0, generator.Size.X * Rows)
            .Select(_ => dressing.Add(new FigGeneratorSlotData { OwnerId = generator.ID }))
            .Chunk(generator.Size.X)
            .ToList();

        foreach (var (step, group) in steps.Zip(places))
            dressing.Move(step, group.ConvertAll(place => cells[place.Y][place.X]));
        return true;
    }

    /// <summary>Lengthens the shortest run of adjacent rows by one, and returns the new cells.</summary>
    public static List<Vector2Int> Append(int[] lengths, int count)
    {
        var first = Enumerable.Range(0, Rows - count + 1).MinBy(row => lengths.Skip(row).Take(count).Sum());
        return [.. Enumerable.Range(first, count).Select(row => new Vector2Int(lengths[row]++, row))];
    }
}
