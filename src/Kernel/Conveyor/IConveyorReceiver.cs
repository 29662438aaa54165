using Kernel.Blocks;

namespace Kernel.Conveyor;

/// <summary>A service that takes blocks off the conveyor into something other than a container.</summary>
internal interface IConveyorReceiver
{
    /// <summary>Called when a level has been built.</summary>
    void OnInitialize();

    /// <summary>Called at every step for every colored block on the conveyor. Returns whether it was taken.</summary>
    bool TryReceive(ConveyorSlotModel conveyorSlot, IBlockColorFeature block);
}
