using Kernel.Processes;

namespace Kernel.Conveyor;

/// <summary>An arrow that moves between the slots and shows the direction of travel.</summary>
public sealed class ConveyorArrowModel(int id, SegmentPath start) : ConveyorRiderModel(id, start)
{
    public override LevelObjectType ObjectType => LevelObjectType.ImageDecor;
}
