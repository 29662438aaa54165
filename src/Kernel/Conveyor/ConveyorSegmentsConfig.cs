using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>One side of a segment type, with the direction of travel through it before rotation.</summary>
public readonly record struct SegmentLinkSettings(SegmentLinkType LinkType, Direction Direction);

/// <param name="Links">In the order of the links in a level file.</param>
/// <param name="Groups">The paths through the segment, each as the indices of its entry and exit links.</param>
/// <param name="PathSwitcher">Whether riders alternate between the paths.</param>
public sealed record ConveyorSegmentSettings(
    SegmentType Type,
    SegmentLinkSettings[] Links,
    Vector2Int[] Groups,
    bool PathSwitcher = false
)
{
    public SegmentCurve CurveOf(Vector2Int group, int rotation) =>
        SegmentCurve.Between(Links[group.X].Direction, Links[group.Y].Direction, rotation);
}

/// <summary>The conveyor's segment types and speeds.</summary>
public sealed record ConveyorSegmentsConfig
{
    /// <summary>Segments per second at speed 1.</summary>
    public float BlockSpeed { get; init; } = 1;

    /// <summary>Seconds to reverse the direction.</summary>
    public float SpeedReverse { get; init; } = 1;

    /// <summary>Seconds to stop or start smoothly.</summary>
    public float SlowdownDuration { get; init; } = 0.5f;

    public ConveyorSegmentSettings[] Segments { get; init; } =
    [
        Simple(SegmentType.Line, SegmentLinkType.Input, Direction.Right, SegmentLinkType.Output, Direction.Right),
        Simple(SegmentType.Corner, SegmentLinkType.Input, Direction.Right, SegmentLinkType.Output, Direction.Top),
        Simple(SegmentType.CornerFlip, SegmentLinkType.Input, Direction.Left, SegmentLinkType.Output, Direction.Top),
        Simple(SegmentType.Portal, SegmentLinkType.Input, Direction.Right, SegmentLinkType.Portal, Direction.Right),
        Simple(SegmentType.PortalFlip, SegmentLinkType.Portal, Direction.Left, SegmentLinkType.Output, Direction.Left),
    ];

    public ConveyorSegmentSettings? Find(SegmentType type) => Array.Find(Segments, settings => settings.Type == type);

    static ConveyorSegmentSettings Simple(
        SegmentType type,
        SegmentLinkType from,
        Direction entry,
        SegmentLinkType to,
        Direction exit
    ) => new(type, [new(from, entry), new(to, exit)], [new(0, 1)]);
}
