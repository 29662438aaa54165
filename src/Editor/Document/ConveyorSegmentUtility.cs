namespace Editor.Document;

/// <summary>The arithmetic of segment links, shared by the conveyor's commands and tools.</summary>
static class ConveyorSegmentUtility
{
    public const float MIN_SEGMENT_DISTANCE = 2,
        MIN_LINK_DISTANCE = 0.45f;

    /// <summary>The types through which a click cycles.</summary>
    public static readonly SegmentType[] VALID_SEGMENTS =
    [
        SegmentType.Line,
        SegmentType.Corner,
        SegmentType.CornerFlip,
        SegmentType.Portal,
        SegmentType.PortalFlip,
    ];

    public static SegmentLinkType OppositePivot(this SegmentLinkType type) => (SegmentLinkType)(((int)type + 1) % 2);

    public static Direction Invert(this Direction direction) => direction.RotateDirection(2);

    /// <param name="rotation">Quarter turns, counter-clockwise.</param>
    public static Direction RotateDirection(this Direction direction, int rotation) =>
        (Direction)(((int)direction - rotation) & 3);

    public static SegmentType GetNextSegmentType(this SegmentType type) =>
        VALID_SEGMENTS[(Array.IndexOf(VALID_SEGMENTS, type) + 1) % VALID_SEGMENTS.Length];

    /// <summary>Pairs a segment's record with the settings of its present type.</summary>
    public static ConveyorSegmentEditorModel ToEditorModel(
        this ConveyorSegmentsConfig config,
        ConveyorSegmentData segment
    ) =>
        config.TryFindSegmentSettings(segment.Type, out var settings)
            ? new(segment, settings)
            : throw new ArgumentException($"There is no segment type {segment.Type}", nameof(segment));

    /// <summary>Finds the lowest rotation at which a type has a link of a kind that faces a direction.</summary>
    /// <param name="excluded">A rotation to skip. Portal links are found only if one is given.</param>
    public static bool TryFindRotation(
        this ConveyorSegmentSettings settings,
        SegmentLinkType type,
        Direction direction,
        out int index,
        out int rotation,
        int? excluded = null
    )
    {
        if (type != SegmentLinkType.Portal || excluded != null)
            for (rotation = 0; rotation < 4; rotation++)
            {
                // The link's direction before the segment is turned.
                index = Array.IndexOf(settings.Links, new(type, direction.RotateDirection(-rotation)));
                if (index >= 0 && rotation != excluded)
                    return true;
            }
        index = -1;
        rotation = 0;
        return false;
    }

    /// <summary>Finds two free links that are close enough to be joined, or returns <c>null</c>.</summary>
    /// <param name="offsetOfA">How far the first segment has been dragged from its recorded position.</param>
    public static SegmentLinkBindData? CanBindSegments(
        ConveyorSegmentEditorModel a,
        ConveyorSegmentEditorModel b,
        Vector2 offsetOfA = default
    )
    {
        if (Vector2.Distance(a.Data.Position + offsetOfA, b.Data.Position) > MIN_SEGMENT_DISTANCE)
            return null;
        foreach (var linkA in a.GetFreeLinks())
        foreach (var linkB in b.GetFreeLinks())
            if (
                linkA.CanJoint(linkB)
                && Vector2.Distance(linkA.HandlePosition + offsetOfA, linkB.HandlePosition) <= MIN_LINK_DISTANCE
            )
                return new(linkA, linkB);
        return null;
    }

    /// <summary>Returns the segments that links lead to from a start, breadth first. A chain ends at a portal.</summary>
    public static List<ConveyorSegmentData> CreateChain(this LevelRecords records, ConveyorSegmentData start)
    {
        List<ConveyorSegmentData> chain = [start];
        HashSet<int> seen = [start.ID];
        for (var i = 0; i < chain.Count; i++)
            foreach (var link in chain[i].Links)
                if (records.Find<ConveyorSegmentData>(link.LinkedId) is { } next && seen.Add(next.ID))
                    chain.Add(next);
        return chain;
    }

    /// <summary>Joins two links.</summary>
    public static void Snap(this LevelEdit edit, SegmentLinkBindData bind)
    {
        edit.SetLink(bind.LinkA.Model.Data, bind.LinkA.Index, bind.LinkB.Model.ID);
        edit.SetLink(bind.LinkB.Model.Data, bind.LinkB.Index, bind.LinkA.Model.ID);
    }

    public static void SetLink(this LevelEdit edit, ConveyorSegmentData segment, int index, int linkedId) =>
        edit.SetList(
            segment,
            segment.Links,
            segment.Links.Select((link, i) => i == index ? link with { LinkedId = linkedId } : link)
        );

    /// <summary>Removes the portal on a segment and those that lead to it.</summary>
    public static void RemovePortalLinks(this LevelEdit edit, int segmentId) =>
        edit
            .Level.ConveyorPortals.FindAll(portal => portal.OwnerID == segmentId || portal.LinkedSegmentID == segmentId)
            .ForEach(edit.Remove);
}
