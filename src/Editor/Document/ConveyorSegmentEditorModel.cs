namespace Editor.Document;

/// <summary>A segment's record with the settings of its type, and the questions that the tools ask about its links.</summary>
readonly record struct ConveyorSegmentEditorModel(ConveyorSegmentData Data, ConveyorSegmentSettings Settings)
{
    /// <summary>The distance from a segment's center to its link handles.</summary>
    public const float HandleDistance = LevelModel.SEGMENT_HALF_SIZE;

    public int ID => Data.ID;
    public List<SegmentLink> Links => Data.Links;
    public bool IsPortalSegment => Links.Exists(static link => link.Type == SegmentLinkType.Portal);
    public bool IsInputPortal => Links.Exists(static link => link.Type == SegmentLinkType.Input);
    public bool HasConnection => Links.Exists(static link => link.LinkedId > 0);

    /// <summary>Returns the direction of travel through a link.</summary>
    public Direction GetLinkDirection(int index) => Settings.Links[index].Direction.RotateDirection(Data.Rotation);

    /// <summary>Returns the step towards a link's neighbor: against the travel where blocks enter.</summary>
    public Vector2 GetLinkSide(int index) =>
        GetLinkDirection(index).ToVector() * (Settings.Groups.Any(path => path.X == index) ? -1 : 1);

    public Vector2 GetHandlePosition(int index) => Data.Position + GetLinkSide(index) * HandleDistance;

    /// <param name="index">The connected link, or -1 if there is none.</param>
    public bool IsSingleConnection(out int index)
    {
        index = Links.FindIndex(static link => link.LinkedId > 0);
        return Links.Count(static link => link.LinkedId > 0) <= 1;
    }

    /// <summary>Returns whether a free link of the same type could take over the segment's only connection.</summary>
    public bool CanRotateSegment()
    {
        if (Links.Count < 3 || !IsSingleConnection(out var index) || index < 0)
            return false;
        var type = Links[index].Type;
        return Links.Exists(link => link.Type == type && link.LinkedId < 1);
    }

    public IEnumerable<SegmentFreeLinkData> GetFreeLinks()
    {
        for (var i = 0; i < Settings.Links.Length; i++)
            if (Links[i].LinkedId < 1)
                yield return new(this, i);
    }
}

/// <summary>One link of a segment, as a candidate for a join.</summary>
readonly record struct SegmentFreeLinkData(ConveyorSegmentEditorModel Model, int Index)
{
    public SegmentLink Link => Model.Links[Index];
    public Direction Direction => Model.GetLinkDirection(Index);
    public Vector2 HandlePosition => Model.GetHandlePosition(Index);

    public bool CanJoint(SegmentLinkType type, Direction direction) => type != Link.Type && direction == Direction;

    public bool CanJoint(SegmentFreeLinkData other) => CanJoint(other.Link.Type, other.Direction);
}

sealed record SegmentLinkBindData(SegmentFreeLinkData LinkA, SegmentFreeLinkData LinkB);
