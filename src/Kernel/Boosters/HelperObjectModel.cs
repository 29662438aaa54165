using Kernel.Containers;
using Kernel.Moves;
using Kernel.Processes;

namespace Kernel.Boosters;

/// <summary>Base class of booster requests, which are also accepted in a lost level.</summary>
/// <param name="info">The booster that is used, or <c>null</c> for a revive.</param>
public abstract class HelperObjectModel(LevelObjectType type, HelperInfo? info = null) : MoveRequest(type)
{
    public ItemReference? Reference => info?.HelperReference;
}

/// <summary>A request to park blocks that no container is waiting for.</summary>
public sealed class StorageHelperModel(HelperInfo? info = null) : HelperObjectModel(LevelObjectType.Storages, info);

/// <summary>A request to add slots to the conveyor.</summary>
public sealed class ConveyorSlotHelperModel(HelperInfo info) : HelperObjectModel(LevelObjectType.ConveyorSlot, info)
{
    public int SlotsExtendCount { get; } = (info.HelperParams as ConveyorSlotHelperParams)?.Slots ?? 0;
}

/// <summary>A request to fill a container with blocks from anywhere in the level.</summary>
public sealed class AutoFillHelperModel(HelperInfo? info = null) : HelperObjectModel(LevelObjectType.Container, info)
{
    public ContainerModel? Container { get; set; }
}
