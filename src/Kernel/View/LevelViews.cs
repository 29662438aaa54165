using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;

namespace Kernel.View;

/// <summary>Registers the views that every level needs. Mechanics register their own.</summary>
public sealed class LevelViews : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.Process<ContainerAppearProcessBuilder>()
            .View<StorageContainerModel, StorageContainerView>(ViewPlace.Storages)
            .View<ContainerModel, ContainerView>(ViewPlace.Containers)
            .View<ContainerSlotModel, ContainerSlotView>(ViewPlace.ContainerSlots)
            .View<ConveyorContainer, ConveyorGroundView>(ViewPlace.Objects)
            .View<ConveyorSegmentModel, ConveyorSegmentView>(ViewPlace.Objects)
            .View<ConveyorSlotModel, ConveyorSlotView>(ViewPlace.Objects)
            .View<ConveyorArrowModel, ConveyorArrowView>(ViewPlace.Objects)
            .View<ConveyorUnloaderModel, ConveyorUnloaderView>(ViewPlace.Objects)
            .View<ConveyorPortalModel, ConveyorPortalView>(ViewPlace.Features)
            .View<ConveyorColorSlotModel, ConveyorColorSlotView>(ViewPlace.Features)
            .View<ConveyorSlotButtonModel, ConveyorSlotButtonView>(ViewPlace.Features)
            .View<BlockColorModel, BlockColorView>(ViewPlace.Features);
}
