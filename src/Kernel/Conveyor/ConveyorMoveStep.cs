using System.Numerics;

namespace Kernel.Conveyor;

/// <summary>A position along the conveyor.</summary>
public sealed class ConveyorMoveStep
{
    public SegmentPath Path { get; set; } = null!;

    /// <summary>From 0 up to 1 along the path.</summary>
    public float Progress { get; set; }

    public Vector3 Position { get; set; }

    public void CopyFrom(ConveyorMoveStep other)
    {
        Path = other.Path;
        Progress = other.Progress;
        Position = other.Position;
    }
}
