namespace Levels.Making.Ingredients;

/// <summary>The largest trays want a picture of two colours.</summary>
sealed class Pictures : Ingredient
{
    public override void Season(Draft draft)
    {
        var size = draft.Trays.MaxBy(tray => tray.Wants.Length)!.Size;
        var trays = draft.Trays.Where(tray => tray.Size == size).ToList();
        var picture = Pattern.Pictures.Where(pattern => pattern.Size == size).Random(draft.Chance)!;

        // Neighbours share their colours: what one tray frees is the background of the next.
        var colours = trays.ConvertAll(tray => tray.Wants[0]);
        if (colours.Count == 1)
            colours.Add(draft.NextKind());
        for (var i = 0; i < trays.Count; i++)
            foreach (var (cell, letter) in trays[i].Cells(picture).Index())
                trays[i].Wants[cell] = colours[letter == 'a' ? i : (i + 1) % colours.Count];
    }
}
