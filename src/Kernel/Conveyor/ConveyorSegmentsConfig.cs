using System.Diagnostics.CodeAnalysis;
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
    /// <summary>Creates the links of a new segment, which lead nowhere yet.</summary>
    public SegmentLink[] CreateSegmentLinks() =>
        Array.ConvertAll(Links, static link => new SegmentLink { Type = link.LinkType });

    public SegmentCurve CurveOf(Vector2Int group, int rotation) =>
        SegmentCurve.Between(Links[group.X].Direction, Links[group.Y].Direction, rotation);
}

/// <summary>The conveyor's segment types and speeds.</summary>
public sealed record ConveyorSegmentsConfig
{
    /// <summary>The side of the grid cells on which segments are placed.</summary>
    public float ConveyorSegmentSize => LevelModel.SEGMENT_SIZE;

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
        Simple(SegmentType.Tunnel, SegmentLinkType.Input, Direction.Right, SegmentLinkType.Output, Direction.Right),
        Simple(SegmentType.LineLong, SegmentLinkType.Input, Direction.Right, SegmentLinkType.Output, Direction.Right),
        // A fork: straight on, or to the rider's right.
        new(
            SegmentType.TShape,
            [
                new(SegmentLinkType.Input, Direction.Right),
                new(SegmentLinkType.Output, Direction.Right),
                new(SegmentLinkType.Output, Direction.Bottom),
            ],
            [new(0, 1), new(0, 2)],
            PathSwitcher: true
        ),
        // The junction where the branches meet again. It is the fork when the conveyor runs backwards.
        new(
            SegmentType.TShapeFlip,
            [
                new(SegmentLinkType.Input, Direction.Right),
                new(SegmentLinkType.Output, Direction.Right),
                new(SegmentLinkType.Input, Direction.Top),
            ],
            [new(0, 1), new(2, 1)],
            PathSwitcher: true
        ),
    ];

    public bool TryFindSegmentSettings(SegmentType type, [NotNullWhen(true)] out ConveyorSegmentSettings? settings)
    {
        settings = Array.Find(Segments, settings => settings.Type == type);
        return settings != null;
    }

    static ConveyorSegmentSettings Simple(
        SegmentType type,
        SegmentLinkType from,
        Direction entry,
        SegmentLinkType to,
        Direction exit
    ) => new(type, [new(from, entry), new(to, exit)], [new(0, 1)]);
}
