namespace Levels.Making.Ingredients;

/// <summary>Gives the largest containers a two-colour picture as their target.</summary>
sealed class Pictures : Ingredient
{
    public override void Season(Draft draft)
    {
        var size = draft.Trays.MaxBy(tray => tray.Wants.Length)!.Size;
        var trays = draft.Trays.Where(tray => tray.Size == size).ToList();
        var picture = Pattern.Pictures.Where(pattern => pattern.Size == size).Random(draft.Chance)!;

        // Neighbours share colours: one container's foreground is the next one's background.
        var colours = trays.ConvertAll(tray => tray.Wants[0]);
        if (colours.Count == 1)
            colours.Add(draft.NextKind());
        for (var i = 0; i < trays.Count; i++)
            foreach (var (cell, letter) in trays[i].Cells(picture).Index())
                trays[i].Wants[cell] = colours[letter == 'a' ? i : (i + 1) % colours.Count];
    }
}
