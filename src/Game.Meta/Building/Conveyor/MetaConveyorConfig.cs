using System.Numerics;
using System.Runtime.Serialization;
using Newtonsoft.Json;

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

/// <summary>The loop around the building.</summary>
[JsonObject(ItemRequired = Required.Always)]
sealed record MetaConveyorConfig
{
    /// <summary>The segment at which slots take blocks from the loader.</summary>
    public int LoadSegmentIndex { get; init; }

    /// <summary>Replaces the load segment if a slot draws that one for unloading.</summary>
    public int UnloadSegmentIndex { get; init; }

    /// <summary>The distance between two segments in world units.</summary>
    public float SegmentSize { get; init; }

    /// <summary>Segments per second.</summary>
    public float ConveyorSpeed { get; init; }

    public int AmountSlots { get; init; }
    public int AmountArrows { get; init; }
    public float ArrowProgressOffset { get; init; }

    /// <summary>The number of straight segments on the sides along x and along z.</summary>
    public Vector2Int ConveyorSize { get; init; }

    /// <summary>Each corner, followed by the side that it leads to.</summary>
    public IReadOnlyList<SegmentData> ConveyorSegments { get; init; } = [];

    [OnDeserialized]
    void Validate(StreamingContext context)
    {
        if (ConveyorSegments.Count != 8 || ConveyorSize.X < 0 || ConveyorSize.Y < 0)
            throw new InvalidDataException("The loop needs four corners and four sides");
        if (ConveyorSpeed <= 0 || AmountSlots <= 0)
            throw new InvalidDataException("The loop needs a speed and slots");
        var count = 4 + 2 * (ConveyorSize.X + ConveyorSize.Y);
        if (LoadSegmentIndex == UnloadSegmentIndex || !IsSegment(LoadSegmentIndex) || !IsSegment(UnloadSegmentIndex))
            throw new InvalidDataException("Loading and unloading need two different segments of the loop");

        bool IsSegment(int index) => index >= 0 && index < count;
    }
}
