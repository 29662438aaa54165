/*
 * Picks the next tap in a running level. Choose waits until nothing moves, keeps the cells that
 * can be tapped and are worth it, and ranks them with the two helpers below.
 */
using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Moves;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

/// <summary>A patient player who can win the <see cref="FieldLevels"/>.</summary>
static class FieldPlayer
{
    /// <summary>Returns the cell to tap now, or <c>null</c> to wait.</summary>
    public static IExtractSlot? Choose(LevelModel level, ViewManager views, TapHandler taps)
    {
        // Blocks still on their way would make the choice rest on a state about to change.
        if (
            views.Animations.AnimationsGraph.IsLockedAny
            || level.ConveyorUnloaderModel.ItemsCount > 0
            || level.CollectConveyorContext().AmountInserted > 0
        )
            return null;
        // True sorts before false when descending: misplaced blocks lead, and among equals those
        // that an open container wants now.
        return level
            .GetObjects<IExtractSlot>()
            .Where(taps.CanTap)
            .Where(slot => IsMisplaced(slot) || FreesNeighbor(slot))
            .OrderByDescending(IsMisplaced)
            .ThenByDescending(slot =>
                level.AllContainers.Exists(container => container.CanInsert && container.Wants(slot.Block!.Key))
            )
            .FirstOrDefault();
    }

    /// <summary>
    /// Needs a block in the cell; Choose checks CanTap first.
    /// </summary>
    static bool IsMisplaced(ISlot slot) => !slot.IsMatch(slot.Block!);

    /// <summary>
    /// Makes a well-placed block worth taking when that opens a box or clears plague beside it.
    /// </summary>
    static bool FreesNeighbor(ISlot slot) =>
        slot
            .GridContainer.GetNeighbor(slot)
            .Any(neighbor => neighbor.Block is BlockBoxModel || neighbor.Features.OfType<PlagueFigureModel>().Any());
}
