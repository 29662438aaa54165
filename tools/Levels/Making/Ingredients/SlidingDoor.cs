using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.SlidingDoors;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>
/// Puts a button on every conveyor slot, and a door on a container that the solution uses only while enough blocks are
/// on the conveyor.
/// </summary>
sealed class SlidingDoor() : Ingredient("door", Effect.None)
{
    const int MaxButtons = 4,
        MaxButtonsIfComposed = 5;
    const float OneButtonPenalty = 15;

    public override Predicate<LevelData> Removal => level => Clear(level.SlidingDoors) | Clear(level.ConveyorButtons);

    public override bool Dress(Dressing dressing)
    {
        var chosen = dressing.Undressed().MaxBy(container => CountPressed(dressing, container));
        var buttons = chosen == null ? 0 : Math.Min(CountPressed(dressing, chosen), MaxButtons);
        if (chosen == null || buttons == 0)
            return false;
        if (buttons == 1)
            dressing.Penalty += OneButtonPenalty;
        Close(dressing.Level, chosen.Record, buttons);
        chosen.IsLocked = true;
        return true;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.AddToFree(new(Name, dressing.Random.Next(2, MaxButtonsIfComposed + 1)));

    public override void Write(SketchWriter writer, ContainerData container, string value) =>
        Close(writer.Level, container, int.Parse(value));

    static void Close(LevelData level, ContainerData container, int buttons)
    {
        level.Attach(container, new SlidingDoorData { Buttons = buttons });
        level.SetSlots(level.AmountSlots);
    }

    /// <summary>Returns the fewest blocks on the conveyor before a tap on the container or after a delivery to it.</summary>
    static int CountPressed(Dressing dressing, TimedContainer container) =>
        container.Uses.Min(index =>
        {
            var step = dressing.Steps[index];
            var before = index == 0 ? 0 : dressing.Steps[index - 1].BlocksOnConveyor;
            // A block on its way to the container presses a button itself.
            var after = Math.Max(1, step.BlocksOnConveyor);
            return container.Slots.Contains(step.Taken[0]) ? Math.Min(before, after) : after;
        });
}
