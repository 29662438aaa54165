using Kernel.Containers;
using Kernel.Moves;

namespace Kernel.Level;

/// <summary>
/// Knows when only completing a container that covers another one can lead on. The player has then put all blocks in reach
/// into their places, and could merely complete some of the other containers with blocks from the rest.
/// </summary>
static class Uncovering
{
    /// <summary>Returns whether there are closed containers, and each lies under another one or waits for a remedy.</summary>
    public static bool IsOnlyWay(LevelModel level)
    {
        // With a lever, the player decides which container gets a block.
        if (level.GetFeatures<IConveyorReverser>().Length > 0 || HasWrongBlockInReach(level))
            return false;
        var closed = level.AllContainers.FindAll(container => !level.IsValidContainerForInsert(container));
        return closed.Count > 0
            && closed.TrueForAll(container =>
                ContainsContainer(level, container.Overlapped) || WaitsForRemedy(level, container)
            );
    }

    /// <summary>Returns whether something may open, or the container stays, once it is complete.</summary>
    public static bool MayFollow(LevelModel level, ContainerModel container) =>
        ContainsContainer(level, container.CoveredIds)
        || container.OtherSide != null
        || container.HasFeature<IHoldsContainer>()
        || container.Slots.Exists(static slot => !slot.IsReachable);

    static bool HasWrongBlockInReach(LevelModel level) =>
        level.GetObjects<IExtractSlot>().Any(static slot => slot.CanExtract && !slot.IsMatch(slot.Block!));

    static bool WaitsForRemedy(LevelModel level, ContainerModel container) =>
        level.IsExposed(container)
        && container
            .GetFeatures<IContainerBlocker>()
            .Any(static blocker => blocker is { IsActive: true, HasRemedy: true });

    static bool ContainsContainer(LevelModel level, IEnumerable<int> ids) =>
        ids.Any(id => level.TryGetObject<ContainerModel>(id, out _));
}
