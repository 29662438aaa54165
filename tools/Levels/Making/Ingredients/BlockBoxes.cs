using Kernel.Mechanics.BlockBoxes;

namespace Levels.Making.Ingredients;

/// <summary>Packs single blocks into boxes, each next to a block that the solution takes earlier.</summary>
sealed class BlockBoxes : Ingredient
{
    const int MinBoxes = 3,
        MaxBoxes = 7;

    public override DressingStage Stage => DressingStage.Blocks;

    public override bool Dress(Dressing dressing)
    {
        var opened = dressing.Level.CellSlots.Where(slot =>
            dressing.IsPlain(slot)
            && dressing
                .Beside(slot)
                .Any(other => dressing.IsPlain(other) && dressing.FirstTaken(other) < dressing.FirstTaken(slot))
        );
        var chosen = dressing.Shuffled(opened).Take(MaxBoxes).ToList();
        foreach (var slot in chosen)
            dressing.Attach(slot, new BlockBoxData { Block = dressing.TakeBlock(slot) });
        return chosen.Count >= MinBoxes;
    }
}
