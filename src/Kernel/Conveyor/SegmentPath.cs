using System.Numerics;

namespace Kernel.Conveyor;

/// <summary>One way through a segment. Riders call every segment one unit long, whatever its curve.</summary>
public sealed class SegmentPath(
    ConveyorSegmentModel current,
    ConveyorSegmentModel input,
    ConveyorSegmentModel output,
    SegmentCurve curve
)
{
    public ConveyorSegmentModel Current => current;

    /// <summary>Where riders come from.</summary>
    public ConveyorSegmentModel InputModel => input;

    /// <summary>Where they leave to.</summary>
    public ConveyorSegmentModel OutputModel => output;

    /// <summary>0 where the path enters the segment, 1 where it leaves; never beyond.</summary>
    public Vector3 EvaluatePosition(float progress) => new(current.Position + curve.At(Math.Clamp(progress, 0, 1)), 0);

    /// <summary>Where a rider goes on after this path.</summary>
    public SegmentPath GetNext(int riderId) =>
        (output.GetFeature<PathSwitcherModel>()?.GetNextPath(current.ID, riderId) ?? output.GetNextPath(current.ID))
        ?? Missing(output);

    /// <summary>Where it goes on when the conveyor runs backwards.</summary>
    public SegmentPath GetPrevious(int riderId) =>
        (input.GetFeature<PathSwitcherModel>()?.GetPrevPath(current.ID, riderId) ?? input.GetPrevPath(current.ID))
        ?? Missing(input);

    SegmentPath Missing(ConveyorSegmentModel from) =>
        throw new InvalidOperationException(
            $"[ConveyorMotor] No way leads from segment {current.ID} through segment {from.ID}"
        );
}
