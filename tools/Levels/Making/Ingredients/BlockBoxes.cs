using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Packs single blocks into boxes, each next to a block that the solution takes earlier.</summary>
sealed class BlockBoxes() : Ingredient("blockboxes", Effect.None)
{
    const int MinBoxes = 3,
        MaxBoxes = 7;

    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal => level => level.Unpack(level.BlockBox, box => box.Block);

    public override bool Dress(Dressing dressing)
    {
        var opened = dressing.Level.CellSlots.Where(slot =>
            dressing.IsPlain(slot)
            && dressing
                .Beside(slot)
                .Any(other => dressing.IsPlain(other) && dressing.FirstTaken(other) < dressing.FirstTaken(slot))
        );
        var chosen = dressing.Shuffled(opened).Take(MaxBoxes).ToList();
        chosen.ForEach(slot => Write(dressing.Level, slot, ""));
        return chosen.Count >= MinBoxes;
    }

    /// <summary>Packs a few blocks of a container, each next to a loose one. Many would leave only small groups.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        var count = dressing.Random.Next(1, MinBoxes + 1);
        foreach (var container in dressing.Plain)
        {
            var packed = new List<int>();
            foreach (var cell in dressing.Shuffled(Enumerable.Range(0, container.Holds.Length)))
                if (
                    packed.Count < count
                    && container.IsMisplaced(cell)
                    && container.Beside(cell).Any(next => container.IsMisplaced(next) && !packed.Contains(next))
                )
                    packed.Add(cell);
            if (packed.Count == count)
                return container.Add(new(Name, [.. packed.Order()], ""));
        }
        return false;
    }

    public override void Write(LevelData level, ContainerSlotData slot, string value) =>
        level.Attach(slot, new BlockBoxData { Block = level.TakeBlock(slot) });
}
