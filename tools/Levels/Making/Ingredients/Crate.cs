using Kernel.Level;
using Kernel.Mechanics.PhantomBoxes;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Adds a container that accepts no blocks and has to be emptied.</summary>
sealed class Crate() : Ingredient("crate", Effect.None)
{
    public override Predicate<LevelData>? Removal => null;

    public override void Prepare(Draft draft)
    {
        var container = draft.Containers.Where(container => container.CoveredBy.Count == 0).Random(draft.Rng)!;
        Array.Clear(container.Targets);
    }

    public override void Finish(Draft draft)
    {
        foreach (var container in draft.Containers.Where(container => container.IsCrate))
            draft.Level.Attach(container.Record, new PhantomBoxData());
    }

    public override bool Dress(Dressing dressing) => true;

    /// <summary>Moves a group of blocks into a crate.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        const int MaxLength = 4;
        var (owner, cells) = dressing
            .Plain.SelectMany(dressing.GroupsOf)
            .FirstOrDefault(group => group.Cells.Count <= MaxLength);
        if (owner == null)
            return false;
        dressing.Containers.Add(
            new()
            {
                Name = $"crate{dressing.Containers.Count}",
                Size = new(cells.Count, 1),
                Wants = new(SketchContainer.Crate, cells.Count),
                Holds = owner.Take(cells),
            }
        );
        return true;
    }
}
