using Kernel.Containers;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

/// <summary>
/// Chooses taps for levels with enough conveyor slots: the first misplaced block, once all is at rest.
/// </summary>
static class TidyPlayer
{
    public static ContainerSlotModel? Choose(LevelModel level, ViewManager views, TapHandler taps)
    {
        var isAtRest =
            !views.Animations.AnimationsGraph.IsLockedAny
            && level.ConveyorUnloaderModel.ItemsCount == 0
            && level.CollectConveyorContext().AmountInserted == 0;
        return !isAtRest
            ? null
            : level
                .AllContainers.Where(level.IsInPlay)
                .SelectMany(container => container.Slots)
                .FirstOrDefault(slot => !slot.HasInstalledBlock && taps.CanTap(slot));
    }
}
