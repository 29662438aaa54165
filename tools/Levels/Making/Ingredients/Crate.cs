namespace Levels.Making.Ingredients;

/// <summary>Adds a container that accepts no blocks and has to be emptied.</summary>
sealed class Crate : Ingredient
{
    public override void Prepare(Draft draft)
    {
        var container = draft.Containers.Where(container => container.CoveredBy.Count == 0).Random(draft.Rng)!;
        Array.Clear(container.Targets);
    }

    public override void Finish(Draft draft)
    {
        foreach (var container in draft.Containers.Where(container => container.IsCrate))
            draft.Level.PhantomBoxes.Add(new() { ID = draft.Level.GetNextInstanceId(), OwnerID = container.Record.ID });
    }
}
