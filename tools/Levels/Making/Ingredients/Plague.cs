using Kernel.Mechanics.PlagueFigures;

namespace Levels.Making.Ingredients;

/// <summary>
/// Puts plague next to the blocks that the solution takes first after their container opens. That tap destroys it
/// before it can grow; a player who starts elsewhere lets it spread.
/// </summary>
sealed class Plague : Ingredient
{
    const int MaxFigures = 5,
        MaxPerContainer = 2;

    public override DressingStage Stage => DressingStage.Blocks;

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
        foreach (var slot in chosen)
            dressing.Attach(slot, new PlagueFigureData { Skin = (PlagueFigureSkin)dressing.BlockIn(slot)!.Shape });
        dressing.Penalty += MaxFigures - chosen.Count;
        return chosen.Count > 0;
    }
}
