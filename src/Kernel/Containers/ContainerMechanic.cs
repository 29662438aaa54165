using Kernel.Level;

namespace Kernel.Containers;

public sealed class ContainerMechanic : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.SetUp(SetUpStep.SetupContainerMaps, SetupContainerMaps)
            .SetUp(SetUpStep.CheckOverlapping, CheckOverlapping)
            .SetUp(SetUpStep.CalculateBounds, static level => level.CalculateBounds())
            .SetUp(SetUpStep.LinkCellBlocksAndSlots, LinkCellBlocksAndSlots)
            .SetUp(SetUpStep.InitializeContainerInitState, InitializeContainerInitState);

    static void SetupContainerMaps(LevelModel level)
    {
        foreach (var container in level.AllContainers)
            if (!container.IsGenerator)
                level.AddContainerToContainerMap(container);
        level.SetConveyorPriorities();
    }

    static void CheckOverlapping(LevelModel level)
    {
        foreach (var container in level.AllContainers)
        foreach (var id in container.CoveredIds)
            if (level.TryGetObject<IOverlapping>(id, out var covered))
                covered.AddOverlap(container.ID);
    }

    static void LinkCellBlocksAndSlots(LevelModel level)
    {
        foreach (var slot in level.GetObjects<ContainerSlotModel>())
        {
            if (level.TryGetObject<ContainerModel>(slot.OwnerID, out var owner))
            {
                slot.SetOwnerModel(owner);
                continue;
            }
            Log.Error($"[LevelModel] Can't find CellBlockModel with ID {slot.OwnerID}");
            level.RemoveObject(slot);
        }
    }

    static void InitializeContainerInitState(LevelModel level)
    {
        foreach (var container in level.GetObjects<ContainerModel>())
            if (!container.IsGenerator)
                level.UpdateContainerUnlockState(container);
    }
}
