namespace Levels.Making.Ingredients;

/// <summary>Puts on springs the blocks that the solution takes as soon as they are free.</summary>
sealed class Springs : Ingredient
{
    const int MaxGroups = 3;

    public override DressingStage Stage => DressingStage.Blocks;

    public override bool Dress(Dressing dressing)
    {
        // Springs that are free from the start jump after the first tap.
        var steps = dressing
            .PlainSteps.Where(step =>
                dressing.ContainerOf(step.Taken[0]) is { IsLocked: false } container
                && step.Index == Math.Max(container.Opens, 0) + 1
            )
            .TakeLast(MaxGroups)
            .ToList();
        foreach (var step in steps)
        foreach (var slot in step.Taken)
            dressing.BlockIn(slot)!.Spring = true;
        dressing.Penalty += 2 * (MaxGroups - steps.Count);
        return steps.Count > 0;
    }
}
