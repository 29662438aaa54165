using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.ContainerBlockers;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Puts ice or straps on containers, which are open by the time the solution needs them.</summary>
sealed class Blockers(string name, ContainerBlockerSkin skin) : Ingredient(name, Effect.Closes), IGate
{
    const int MaxContainers = 2,
        MaxDurability = 4,
        MaxHits = 3;

    public override Predicate<LevelData> Removal =>
        level => level.ContainerBlockers.RemoveAll(blocker => blocker.Skin == skin) > 0;

    public override void Prepare(Draft draft) => draft.PostponeOne(MaxDurability - 1);

    public override bool Dress(Dressing dressing)
    {
        var chosen = dressing
            .Undressed()
            .Where(container => CountHits(dressing, container) > 0)
            .Take(MaxContainers)
            .ToList();
        foreach (var container in chosen)
        {
            Cover(dressing.Level, container.Record, Math.Min(CountHits(dressing, container), MaxDurability));
            container.IsLocked = true;
        }
        return chosen.Count > 0;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.AddToFree(new(Name, dressing.Random.Next(1, MaxHits + 1)));

    public SketchFeature WaitFor(SketchContainer last, int before, int closed) => new(Name, before);

    public override void Write(SketchWriter writer, ContainerData container, string value) =>
        Cover(writer.Level, container, int.Parse(value));

    void Cover(LevelData level, ContainerData container, int durability) =>
        level.Attach(
            container,
            new ContainerBlockerData
            {
                Skin = skin,
                Durability = durability,
                Size = new(container.Size.X, container.Size.Y, 0),
            }
        );

    /// <summary>Counts the steps with a removal while the container lies exposed and unused.</summary>
    static int CountHits(Dressing dressing, TimedContainer container) =>
        dressing
            .Containers.Select(other => other.Removed)
            .Distinct()
            .Count(step => step > container.Opens && step < container.FirstUse);
}
