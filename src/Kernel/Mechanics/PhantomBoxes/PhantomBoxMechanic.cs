using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Level;

namespace Kernel.Mechanics.PhantomBoxes;

public sealed class PhantomBoxMechanic : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.Remedy(CanRemoveAny).View<PhantomBoxModel, PhantomBoxView>(ViewPlace.Features);

    /// <summary>Returns whether any phantom box can be emptied onto the conveyor.</summary>
    static bool CanRemoveAny(LevelModel level, ConveyorContext conveyor)
    {
        var boxes = level.AllContainers.Where(container => container.IsPhantom && level.IsInPlay(container));
        foreach (var box in boxes.OrderBy(static box => box.CountBusySlots()))
        {
            var busy = box.CountBusySlots();
            if (busy > conveyor.AmountFreeSlots)
                return false;
            var reserved = new HashSet<ConveyorSlotModel>();
            foreach (var slot in box.Slots)
                if (slot.IsReachable && slot.Block is IBlockColorFeature block)
                    conveyor.TryReserve(block, reserved);
            if (reserved.Count == busy)
                return true;
        }
        return false;
    }
}
