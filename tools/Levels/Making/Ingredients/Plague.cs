using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.PlagueFigures;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>
/// Puts plague next to the blocks that the solution takes first after their container opens. That tap destroys it
/// before it can grow; a player who starts elsewhere lets it spread.
/// </summary>
sealed class Plague() : Ingredient("plague", Effect.None)
{
    const int MaxFigures = 5,
        MaxPerContainer = 2;

    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal => level => Clear(level.PlagueFigures);

    public override bool Dress(Dressing dressing)
    {
        var chosen = dressing
            .PlainSteps.Where(step =>
                dressing.ContainerOf(step.Taken[0]) is { IsLocked: false } container
                && step.Index == container.Opens + 1
            )
            .SelectMany(step =>
                dressing
                    .Shuffled(step.Taken.SelectMany(dressing.Beside).Except(step.Taken).Where(dressing.IsPlain))
                    .Take(MaxPerContainer)
            )
            .Take(MaxFigures)
            .ToList();
        chosen.ForEach(slot => Write(dressing.Level, slot, ""));
        dressing.Penalty += MaxFigures - chosen.Count;
        return chosen.Count > 0;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.AddToCells(Name, dressing.Plain.SelectMany(dressing.GroupsOf), maxCells: 1);

    public override void Write(LevelData level, ContainerSlotData slot, string value) =>
        level.Attach(slot, new PlagueFigureData { Skin = (PlagueFigureSkin)level.BlockIn(slot)!.Shape });
}
