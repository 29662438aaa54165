using Kernel.Art;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Turns one cylinder into a bomb that lasts until a slow player has delivered it, and longer.</summary>
sealed class Bomb() : Ingredient("bomb", Effect.Acts)
{
    const int SecondsPerStep = 10,
        SpareSeconds = 20,
        MinSteps = 2,
        MaxSteps = 12,
        BuriedPenalty = 12;

    public override bool NeedsCylinders => true;
    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal => level => level.Unpack(level.BombColors, bomb => bomb.Block);

    /// <summary>Makes one kind of block a cylinder.</summary>
    public override void Prepare(Draft draft)
    {
        var kinds = draft.Containers.SelectMany(container => container.Targets).OfType<BlockKey>().ToList();
        if (kinds.Exists(kind => kind.Shape == BlockShape.Cylinder))
            return;
        // A dark bomb is hard to spot.
        var chosen = kinds.Where(kind => BlockColorPalette.All[kind.Color] != BlockColorPalette.Ink).Random(draft.Rng);
        foreach (var container in draft.Containers)
            container.Targets.AsSpan().Replace(chosen, chosen with { Shape = BlockShape.Cylinder });
    }

    public override bool Dress(Dressing dressing)
    {
        var (slot, steps) = dressing
            .Level.CellSlots.Where(slot =>
                dressing.IsPlain(slot)
                && dressing.Level.BlockIn(slot)!.Shape == BlockShape.Cylinder
                && dressing.FirstTaken(slot) != null
            )
            .Select(slot => (Slot: slot, Steps: CountSteps(dressing, slot)))
            .Where(entry => entry.Steps is >= MinSteps and <= MaxSteps)
            .OrderBy(entry => dressing.ContainerOf(entry.Slot).Opens >= 0)
            .ThenBy(entry => entry.Steps)
            .FirstOrDefault();
        if (slot == null)
            return false;
        if (dressing.ContainerOf(slot) is { Opens: >= 0 } or { IsLocked: true })
            dressing.Penalty += BuriedPenalty;
        Write(dressing.Level, slot, $"{SpareSeconds + SecondsPerStep * steps}");
        return true;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.AddToCells(Name, dressing.Sleeping, maxCells: 1, $"{5 * dressing.Random.Next(3, 8)}");

    public override void Write(LevelData level, ContainerSlotData slot, string value) =>
        level.Attach(slot, new BombColorData { Block = level.TakeBlock(slot), Lifetime = int.Parse(value) });

    /// <summary>
    /// Counts the taps from the block's uncovering until every container that could take it has left.
    /// </summary>
    static int CountSteps(Dressing dressing, ContainerSlotData slot)
    {
        var color = dressing.Level.BlockIn(slot)!.Color;
        var targets = dressing.Containers.Where(container =>
            container.Slots.Any(other => other.Color == color && other.Shape == BlockShape.Cylinder)
        );
        return targets.Max(container => container.Removed) - dressing.ContainerOf(slot).Opens;
    }
}
