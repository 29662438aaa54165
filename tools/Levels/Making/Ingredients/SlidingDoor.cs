using Kernel.Mechanics.SlidingDoors;

namespace Levels.Making.Ingredients;

/// <summary>
/// Puts a button on every conveyor slot, and a door on a container that the solution uses only while enough blocks are
/// on the conveyor.
/// </summary>
sealed class SlidingDoor : Ingredient
{
    const int MaxButtons = 4;
    const float OneButtonPenalty = 15;

    public override bool Dress(Dressing dressing)
    {
        var chosen = dressing.Undressed().MaxBy(container => CountPressed(dressing, container));
        var buttons = chosen == null ? 0 : Math.Min(CountPressed(dressing, chosen), MaxButtons);
        if (chosen == null || buttons == 0)
            return false;
        if (buttons == 1)
            dressing.Penalty += OneButtonPenalty;
        var level = dressing.Level;
        dressing.Attach(chosen.Record, new SlidingDoorData { Buttons = buttons });
        for (var i = level.ConveyorButtons.Count; i < level.AmountSlots; i++)
            level.ConveyorButtons.Add(new() { ID = level.GetNextInstanceId(), OwnerID = i });
        chosen.IsDressed = true;
        chosen.IsLocked = true;
        return true;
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
