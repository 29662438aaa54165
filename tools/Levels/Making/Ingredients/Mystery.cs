using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.MysteryBlocks;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>
/// Conceals the colors and blocks of up to two containers. They must be covered or locked: a container that is free
/// from the start, or freed by the fog alone, would never be revealed.
/// </summary>
/// <param name="hidesColors">Whether the containers hide their own colors as well as their blocks.</param>
sealed class Mystery(string name, bool hidesColors) : Ingredient(name, Effect.Waits)
{
    const int MaxContainers = 2;

    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal =>
        level =>
        {
            var slots = level
                .CellSlots.Where(slot => level.ContainerOf(slot).Mystery == hidesColors)
                .Select(slot => slot.ID)
                .ToHashSet();
            if (hidesColors)
                level.CellBlocks.ForEach(container => container.Mystery = false);
            return level.Unpack(level.BlockMystery, block => block.Block, block => slots.Contains(block.OwnerID));
        };

    public override bool Dress(Dressing dressing)
    {
        var closed = dressing
            .Containers.Where(container => container.IsLocked)
            .Union(dressing.Containers.SelectMany(dressing.Below));
        var chosen = dressing.Shuffled(closed.Where(container => !container.IsCrate)).Take(MaxContainers).ToList();
        foreach (var slot in chosen.SelectMany(container => container.Slots))
            if (dressing.Level.BlockIn(slot) != null)
                Write(dressing.Level, slot, "");
        return chosen.Count > 0;
    }

    public override bool Dress(SketchDressing dressing)
    {
        if (dressing.Hidden.Find(container => container.Holds.Any(IsBlock)) is not { } container)
            return false;
        var cells = container.Holds.Index().Where(held => IsBlock(held.Item)).Select(held => held.Index);
        return container.Add(new(Name, [.. cells], ""));

        static bool IsBlock(char held) => held != SketchContainer.Free;
    }

    public override void Write(LevelData level, ContainerSlotData slot, string value)
    {
        level.ContainerOf(slot).Mystery = hidesColors;
        level.Attach(slot, new BlockMysteryData { Block = level.TakeBlock(slot) });
    }
}
