using Kernel.Mechanics.MysteryBlocks;

namespace Levels.Making.Ingredients;

/// <summary>
/// Conceals the colors and blocks of up to two containers. They must be covered or locked: a container that is free
/// from the start, or freed by the fog alone, would never be revealed.
/// </summary>
/// <param name="hidesColors">Whether the containers hide their own colors as well as their blocks.</param>
sealed class Mystery(bool hidesColors) : Ingredient
{
    const int MaxContainers = 2;

    public override DressingStage Stage => DressingStage.Blocks;

    public override bool Dress(Dressing dressing)
    {
        var closed = dressing
            .Containers.Where(container => container.IsLocked)
            .Union(dressing.Containers.SelectMany(dressing.Below));
        var chosen = dressing.Shuffled(closed.Where(container => !container.IsCrate)).Take(MaxContainers).ToList();
        foreach (var container in chosen)
        {
            container.Record.Mystery = hidesColors;
            foreach (var slot in container.Slots)
                if (dressing.BlockIn(slot) is { } block)
                {
                    dressing.Level.BlockColors.Remove(block);
                    dressing.Attach(slot, new BlockMysteryData { Block = block });
                }
        }
        return chosen.Count > 0;
    }
}
