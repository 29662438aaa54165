using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Gives containers a two-color picture as their target.</summary>
sealed class Pictures() : Ingredient("pictures", Effect.None)
{
    public override Predicate<LevelData>? Removal => null;

    /// <summary>Chooses the largest containers.</summary>
    public override void Prepare(Draft draft)
    {
        var size = draft.Containers.MaxBy(container => container.Targets.Length)!.Size;
        var containers = draft.Containers.Where(container => container.Size == size).ToList();
        var picture = Pattern.Pictures.Where(pattern => pattern.Size == size).Random(draft.Rng)!;

        // Neighbors share colors: one container's foreground is the next one's background.
        var colors = containers.ConvertAll(container => container.Targets[0]);
        if (colors.Count == 1)
            colors.Add(draft.NextKind());
        for (var i = 0; i < containers.Count; i++)
            foreach (var (cell, letter) in containers[i].Cells(picture).Index())
                containers[i].Targets[cell] = colors[letter == 'a' ? i : (i + 1) % colors.Count];
    }

    public override bool Dress(Dressing dressing) => true;

    /// <summary>Lets two equal containers exchange the colors of one half.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        foreach (var first in dressing.Free)
        {
            var second = dressing.Free.Find(other => other != first && other.Size == first.Size);
            if (second == null)
                continue;
            var (width, height) = (first.Size.X, first.Size.Y);
            var isByRow = dressing.Random.Next(2) == 0;
            bool IsChanged(int cell) => isByRow ? cell / width < height / 2 : cell % width < (width + 1) / 2;
            (first.Wants, second.Wants) = (Join(first, second), Join(second, first));
            return first.Wants != second.Wants;

            string Join(SketchContainer one, SketchContainer other) =>
                string.Concat(one.Wants.Select((color, cell) => IsChanged(cell) ? other.Wants[cell] : color));
        }
        return false;
    }
}
