namespace Levels.Making.Ingredients;

/// <summary>Gives the largest containers a two-color picture as their target.</summary>
sealed class Pictures : Ingredient
{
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
}
