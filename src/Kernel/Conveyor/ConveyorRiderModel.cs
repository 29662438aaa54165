using System.Numerics;
using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>An object that travels along the conveyor.</summary>
public abstract class ConveyorRiderModel(int id, SegmentPath start) : ObjectWithFeaturesModel
{
    public override int ID => id;

    public ConveyorMoveStep CurrentStep { get; } = new() { Path = start };

    /// <summary>The position that the current tick moves it to.</summary>
    public ConveyorMoveStep TargetStep { get; } = new() { Path = start };

    public SegmentPath Path => CurrentStep.Path;
    public float Progress => CurrentStep.Progress;
    public Vector3 Position => CurrentStep.Position;

    /// <summary>The id of the segment it is on.</summary>
    public int OwnerID => Path.Current.ID;

    /// <summary>The position before the last tick, from which the view derives its heading.</summary>
    public Vector3 PrevPosition { get; private set; }

    public void SyncSteps()
    {
        PrevPosition = Position;
        TargetStep.CopyFrom(CurrentStep);
    }

    public void ApplyStep(ConveyorMoveStep step) => CurrentStep.CopyFrom(step);

    public void ApplyTargetStep() => ApplyStep(TargetStep);
}
