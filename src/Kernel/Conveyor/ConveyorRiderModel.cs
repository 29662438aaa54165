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

    /// <summary>Travels a distance in segments, backwards if the conveyor is flipped.</summary>
    public void Move(float distance, bool flipped)
    {
        SyncSteps();
        var step = TargetStep;
        if (flipped)
            for (step.Progress -= distance; step.Progress <= 0; step.Progress++)
                step.Path = step.Path.GetPrevious(ID);
        else
            for (step.Progress += distance; step.Progress >= 1; step.Progress--)
                step.Path = step.Path.GetNext(ID);
        step.Position = step.Path.EvaluatePosition(step.Progress);
        ApplyTargetStep();
    }

    public void SyncSteps()
    {
        PrevPosition = Position;
        TargetStep.CopyFrom(CurrentStep);
    }

    public void ApplyStep(ConveyorMoveStep step) => CurrentStep.CopyFrom(step);

    public void ApplyTargetStep() => ApplyStep(TargetStep);
}
