using System.Numerics;
using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>Travels round the conveyor.</summary>
public abstract class ConveyorRiderModel(int id, SegmentPath start) : ObjectWithFeaturesModel
{
    public override int ID => id;

    public ConveyorMoveStep CurrentStep { get; } = new() { Path = start };

    /// <summary>Where the present tick takes it.</summary>
    public ConveyorMoveStep TargetStep { get; } = new() { Path = start };

    public SegmentPath Path => CurrentStep.Path;
    public float Progress => CurrentStep.Progress;
    public Vector3 Position => CurrentStep.Position;

    /// <summary>The segment it is on.</summary>
    public int OwnerID => Path.Current.ID;

    /// <summary>Before the last tick: the view turns it in the direction of travel.</summary>
    public Vector3 PrevPosition { get; private set; }

    public void SyncSteps()
    {
        PrevPosition = Position;
        TargetStep.CopyFrom(CurrentStep);
    }

    public void ApplyStep(ConveyorMoveStep step) => CurrentStep.CopyFrom(step);

    public void ApplyTargetStep() => ApplyStep(TargetStep);
}
