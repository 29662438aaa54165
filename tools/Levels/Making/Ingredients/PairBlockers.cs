using Kernel.Art;
using Kernel.Containers;
using Kernel.Mechanics.PairBlockers;

namespace Levels.Making.Ingredients;

/// <summary>Locks one container, and puts its keys or scissors on blocks that leave other containers earlier.</summary>
sealed class PairBlockers(ContainerPairBlockerSkin skin) : Ingredient
{
    const int MaxLocks = 3;

    public override bool Dress(Dressing dressing)
    {
        foreach (var container in dressing.Undressed())
        {
            // One key per tap, the latest taps first, so that the lock holds as long as possible.
            var steps = dressing.Steps.Take(container.FirstUse).Reverse();
            var slots = steps
                .Select(step => FindKeySlot(dressing, step))
                .OfType<ContainerSlotData>()
                .Take(dressing.Rng.Next(2, MaxLocks + 1))
                .ToList();
            if (slots.Count < 2 || dressing.FirstTaken(slots[0]) <= container.Opens)
                continue;

            var blocker = dressing.Attach(container.Record, new ContainerPairBlockerData { Skin = skin });
            var colors = dressing.Shuffled(Enumerable.Range(0, BlockColorPalette.All.Length));
            foreach (var (slot, cordColor) in slots.Zip(colors))
            {
                var color = skin == ContainerPairBlockerSkin.CutRope ? cordColor : 0;
                blocker.Colors.Add(color);
                dressing.Attach(slot, new ContainerPairKeyData { Skin = skin, Color = color });
            }
            container.IsDressed = true;
            container.IsLocked = true;
            return true;
        }
        return false;
    }

    static ContainerSlotData? FindKeySlot(Dressing dressing, SolutionStep step) =>
        dressing
            .Shuffled(step.Taken)
            .Find(slot =>
                dressing.FirstTaken(slot) == step.Index
                && dressing.BlockIn(slot) != null
                && !dressing.Level.ContainerPairKeys.Exists(key => key.OwnerID == slot.ID)
            );
}
