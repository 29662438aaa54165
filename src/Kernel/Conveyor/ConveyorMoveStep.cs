using System.Numerics;

namespace Kernel.Conveyor;

/// <summary>A place along the conveyor.</summary>
public sealed class ConveyorMoveStep
{
    public SegmentPath Path { get; set; } = null!;

    /// <summary>From 0 up to 1 along the path.</summary>
    public float Progress { get; set; }

    public Vector3 Position { get; set; }

    public void CopyFrom(ConveyorMoveStep other) =>
        (Path, Progress, Position) = (other.Path, other.Progress, other.Position);
}
