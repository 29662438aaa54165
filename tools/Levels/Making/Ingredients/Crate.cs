namespace Levels.Making.Ingredients;

/// <summary>Adds a container that accepts no blocks and has to be emptied.</summary>
sealed class Crate : Ingredient
{
    public override void Season(Draft draft)
    {
        var tray = draft.Trays.Where(tray => tray.CoveredBy.Count == 0).Random(draft.Chance)!;
        Array.Clear(tray.Wants);
    }

    public override void Finish(Draft draft)
    {
        foreach (var tray in draft.Trays.Where(tray => tray.IsCrate))
            draft.Level.PhantomBoxes.Add(new() { ID = draft.Level.GetNextInstanceId(), OwnerID = tray.Record.ID });
    }
}
