using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Level;

namespace Kernel.Mechanics.PhantomBoxes;

public sealed class PhantomBoxMechanic : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.Remedy(SoftLockRemedy.PhantomBoxes, CanRemoveAny)
            .View<PhantomBoxModel, PhantomBoxView>(ViewPlace.Features);

    /// <summary>The fullest conveyor decides: whether the box with the fewest blocks can be emptied onto it.</summary>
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
