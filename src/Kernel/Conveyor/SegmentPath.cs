using System.Numerics;

namespace Kernel.Conveyor;

/// <summary>One path through a segment. Every path counts as one unit long, whatever its curve.</summary>
public sealed class SegmentPath(
    ConveyorSegmentModel current,
    ConveyorSegmentModel input,
    ConveyorSegmentModel output,
    SegmentCurve curve
)
{
    public ConveyorSegmentModel Current => current;

    /// <summary>The segment that riders come from.</summary>
    public ConveyorSegmentModel InputModel => input;

    /// <summary>The segment that riders leave to.</summary>
    public ConveyorSegmentModel OutputModel => output;
    public int InputSegmentId => input.ID;
    public int OutputSegmentId => output.ID;

    /// <summary>Returns the position at a progress from 0 (entry) to 1 (exit), clamped to that range.</summary>
    public Vector3 EvaluatePosition(float progress) => new(current.Position + curve.At(Math.Clamp(progress, 0, 1)), 0);

    /// <summary>Returns the path that a rider takes after this one.</summary>
    public SegmentPath GetNext(int riderId) =>
        (output.GetFeature<PathSwitcherModel>()?.GetNextPath(current.ID, riderId) ?? output.GetNextPath(current.ID))
        ?? Missing(output);

    /// <summary>Returns the path that a rider takes next when the conveyor runs backwards.</summary>
    public SegmentPath GetPrevious(int riderId) =>
        (input.GetFeature<PathSwitcherModel>()?.GetPrevPath(current.ID, riderId) ?? input.GetPrevPath(current.ID))
        ?? Missing(input);

    SegmentPath Missing(ConveyorSegmentModel from) =>
        throw new InvalidOperationException(
            $"[ConveyorMotor] No path leads from segment {current.ID} through segment {from.ID}"
        );
}
