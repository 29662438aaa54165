using System.Numerics;

namespace Game.Meta.Building;

enum SegmentType
{
    None = 0,
    Line = 1,
    Corner = 2,
}

enum SegmentRotation
{
    E0 = 0,
    E90 = 1,
    E180 = 2,
    E270 = 3,
}

enum OffsetDirection
{
    None = 0,
    Up = 1,
    Right = 2,
    Down = 3,
    Left = 4,
}

/// <param name="OffsetDirection">The direction in which the loop arrives at the segment.</param>
sealed record SegmentData(SegmentType Type, SegmentRotation Rotation, OffsetDirection OffsetDirection)
{
    public static Vector3 GetOffsetVector(OffsetDirection direction) =>
        direction switch
        {
            OffsetDirection.Up => Vector3.UnitZ,
            OffsetDirection.Right => Vector3.UnitX,
            OffsetDirection.Down => -Vector3.UnitZ,
            OffsetDirection.Left => -Vector3.UnitX,
            _ => Vector3.Zero,
        };

    public Vector3 GetOffsetVector() => GetOffsetVector(OffsetDirection);
}

/// <summary>The loop around the building. The defaults carry about three blocks a second.</summary>
sealed record MetaConveyorConfig
{
    /// <summary>The segment at which slots take blocks from the loader.</summary>
    public int LoadSegmentIndex { get; init; } = 2;

    /// <summary>Replaces the load segment if a slot draws that one for unloading.</summary>
    public int UnloadSegmentIndex { get; init; } = 8;

    /// <summary>The distance between two segments in world units.</summary>
    public float SegmentSize { get; init; } = 0.8f;

    /// <summary>Segments per second.</summary>
    public float ConveyorSpeed { get; init; } = 5;

    public int AmountSlots { get; init; } = 20;
    public int AmountArrows { get; init; } = 10;
    public float ArrowProgressOffset { get; init; } = 0.8f;

    /// <summary>The number of straight segments on the sides along x and along z.</summary>
    public Vector2Int ConveyorSize { get; init; } = new(7, 7);

    /// <summary>Each corner, followed by the side that it leads to.</summary>
    public IReadOnlyList<SegmentData> ConveyorSegments { get; init; } =
    [
        new(SegmentType.Corner, SegmentRotation.E0, OffsetDirection.None),
        new(SegmentType.Line, SegmentRotation.E90, OffsetDirection.Right),
        new(SegmentType.Corner, SegmentRotation.E90, OffsetDirection.Right),
        new(SegmentType.Line, SegmentRotation.E180, OffsetDirection.Down),
        new(SegmentType.Corner, SegmentRotation.E180, OffsetDirection.Down),
        new(SegmentType.Line, SegmentRotation.E270, OffsetDirection.Left),
        new(SegmentType.Corner, SegmentRotation.E270, OffsetDirection.Left),
        new(SegmentType.Line, SegmentRotation.E0, OffsetDirection.Up),
    ];
}
