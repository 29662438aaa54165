using Kernel.Containers;
using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Puts on springs the blocks that the solution takes as soon as they are free.</summary>
sealed class Springs() : Ingredient("springs", Effect.Acts)
{
    const int MaxGroups = 3;

    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal =>
        level =>
        {
            var had = level.BlockColors.Exists(block => block.Spring);
            level.BlockColors.ForEach(block => block.Spring = false);
            return had;
        };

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
        foreach (var slot in steps.SelectMany(step => step.Taken))
            Write(dressing.Level, slot, "");
        dressing.Penalty += 2 * (MaxGroups - steps.Count);
        return steps.Count > 0;
    }

    public override bool Dress(SketchDressing dressing) => dressing.AddToCells(Name, dressing.Sleeping);

    public override void Write(LevelData level, ContainerSlotData slot, string value) =>
        level.BlockIn(slot)!.Spring = true;
}
