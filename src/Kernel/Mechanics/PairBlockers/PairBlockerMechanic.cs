using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.Mechanics.PairBlockers;

public sealed class PairBlockerMechanic : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.SetUp(SetUpStep.InitializePairBlockersQueue, MakeQueue).Remedy(CanUnlockAny);

    static void MakeQueue(LevelModel level) =>
        level.AddLogicModel(new ContainerPairBlockersQueueModel(level.GetNextInstanceId()));

    /// <summary>Returns whether reachable keys can open a container. Each key in a cell needs a free slot.</summary>
    static bool CanUnlockAny(LevelModel level, ConveyorContext conveyor)
    {
        if (!level.ContainType<ContainerPairKeyModel>())
            return false;
        var inCells = new List<ContainerPairKeyModel>();
        var blockers = new List<ContainerPairBlockerModel>();
        foreach (var container in level.AllContainers)
        {
            if (
                container is not { IsActive: true, IsGenerator: false, IsOverlapped: false }
                || !level.IsVisibleContainer(container)
            )
                continue;
            if (container.TryGetFeature<ContainerPairBlockerModel>(out var blocker))
                blockers.Add(blocker);
            else if (!container.IsBlocked)
                inCells.AddRange(KeysIn(container.Slots.Where(static slot => slot.IsReachable)));
        }
        foreach (var source in level.GetObjects<IBlockSource>())
            inCells.AddRange(KeysIn(source.GetExtractableSlots()));
        if (blockers.Count == 0 || inCells.Count == 0)
            return false;

        var queued = level.GetObjects<ContainerPairBlockersQueueModel>().SelectMany(static queue => queue.Queue);
        ContainerPairKeyModel[] keys = [.. inCells, .. queued];
        return blockers
            .OrderBy(static blocker => blocker.Count)
            .Any(blocker => CanOpen(blocker, keys, conveyor.AmountFreeSlots));
    }

    static bool CanOpen(ContainerPairBlockerModel blocker, ContainerPairKeyModel[] keys, int freeSlots)
    {
        var opened = new HashSet<int>();
        var fitting = new List<int>();
        var travelling = 0;
        foreach (var key in keys)
        {
            if (opened.Count == blocker.Count)
                break;
            fitting.Clear();
            blocker.CanRemoveByKey(key, fitting);
            if (fitting.Exists(opened.Add) && !key.Queue)
                travelling++;
        }
        return opened.Count == blocker.Count && travelling <= freeSlots;
    }

    static IEnumerable<ContainerPairKeyModel> KeysIn(IEnumerable<ISlot> slots) =>
        slots.SelectMany(static slot => slot.Features.OfType<ContainerPairKeyModel>());
}
