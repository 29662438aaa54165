namespace Editor.Conveyor;

/// <summary>The base of the commands that add, turn and join segments.</summary>
abstract class BaseConveyorSegmentUndo : EditCommand
{
    protected ConveyorSegmentEditorModel ModelOf(ConveyorSegmentData segment) =>
        ModelEditor.ConveyorConfig.ToEditorModel(segment);

    protected ConveyorSegmentSettings SettingsOf(SegmentType type) => ModelOf(new() { Type = type }).Settings;

    /// <summary>Closes a segment's chain if its first two open ends meet.</summary>
    protected void SnapSegments(LevelEdit edit, ConveyorSegmentData segment)
    {
        if (
            OpenEnds(edit.Records.CreateChain(segment)) is [var a, var b, ..]
            && ConveyorSegmentUtility.CanBindSegments(a, b) is { } bind
        )
            edit.Snap(bind);
    }

    protected List<ConveyorSegmentEditorModel> OpenEnds(IEnumerable<ConveyorSegmentData> segments) =>
        [.. segments.Select(ModelOf).Where(static segment => segment.IsSingleConnection(out _))];

    protected ConveyorSegmentData AddLine(LevelEdit edit, Vector2 position, int rotation)
    {
        var line = new ConveyorSegmentData
        {
            Type = SegmentType.Line,
            Position = position.Rounded(),
            Rotation = rotation,
        };
        line.Links.AddRange(SettingsOf(SegmentType.Line).CreateSegmentLinks());
        return edit.Add(line);
    }

    /// <summary>Adds a straight segment beside a link, joined to it. Returns the new segment's other link.</summary>
    protected SegmentFreeLinkData Grow(LevelEdit edit, SegmentFreeLinkData link)
    {
        SettingsOf(SegmentType.Line)
            .TryFindRotation(link.Link.Type.OppositePivot(), link.Direction, out var index, out var rotation);
        var line = ModelOf(AddLine(edit, NeighborPosition(link), rotation));
        edit.Snap(new(link, new(line, index)));
        return new(line, 1 - index);
    }

    protected static Vector2 NeighborPosition(SegmentFreeLinkData link) =>
        link.Model.Data.Position + link.Model.GetLinkSide(link.Index) * LevelModel.SEGMENT_SIZE;

    /// <summary>Gives a segment a type and a rotation, with free links. A new type loses the portal.</summary>
    protected static void Reshape(
        LevelEdit edit,
        ConveyorSegmentData segment,
        ConveyorSegmentSettings settings,
        int rotation
    )
    {
        if (segment.Type != settings.Type)
            edit.RemovePortalLinks(segment.ID);
        edit.Set(segment, s => s.Type, settings.Type);
        edit.Set(segment, s => s.Rotation, rotation);
        edit.SetList(segment, segment.Links, settings.CreateSegmentLinks());
        edit.UpdatePainter(segment);
    }

    protected static void Move(LevelEdit edit, IEnumerable<ConveyorSegmentData> segments, Vector2 offset)
    {
        foreach (var segment in segments)
            edit.SetPosition(segment, segment.Position + offset);
    }
}

sealed class CreateConveyorSegmentUndo(Vector2 position) : BaseConveyorSegmentUndo
{
    protected override void Apply(LevelEdit edit) => AddLine(edit, position, 0);
}

/// <summary>Lengthens a conveyor at a free link.</summary>
sealed class CreateConveyorSegmentFromPivotUndo(SegmentFreeLinkData link) : BaseConveyorSegmentUndo
{
    protected override void Apply(LevelEdit edit) => SnapSegments(edit, Grow(edit, link).Model.Data);
}

/// <summary>Moves a chain, and joins its ends to the chains that they then touch, which move into line.</summary>
sealed class MoveConveyorSegmentUndo(List<ConveyorSegmentData> chain, Vector2 offset) : BaseConveyorSegmentUndo
{
    protected override void Apply(LevelEdit edit)
    {
        Move(edit, chain, offset);
        var joins = FindBinders(edit.Level)
            .Select(bind => (Bind: bind, Group: edit.Records.CreateChain(bind.LinkA.Model.Data)))
            .DistinctBy(static join => join.Group.Min(static segment => segment.ID))
            .ToList();
        foreach (var (bind, group) in joins)
        {
            edit.Snap(bind);
            Move(edit, group, NeighborPosition(bind.LinkB) - bind.LinkA.Model.Data.Position);
        }
        if (joins is [var first, ..])
            SnapSegments(edit, first.Bind.LinkB.Model.Data);
    }

    /// <summary>Pairs links of other segments with links of the chain's ends. Each end is used once.</summary>
    IEnumerable<SegmentLinkBindData> FindBinders(LevelData level)
    {
        var ends = OpenEnds(chain);
        foreach (var other in OpenEnds(level.ConveyorSegments.Except(chain)))
        foreach (var end in ends.ToList())
            if (ConveyorSegmentUtility.CanBindSegments(other, end) is { } bind)
            {
                ends.Remove(end);
                yield return bind;
            }
    }
}

/// <summary>Turns a segment that has no connection, or gives it the next type.</summary>
sealed class ChangeConveyorSegmentUndo(ConveyorSegmentData segment, bool changesType) : BaseConveyorSegmentUndo
{
    protected override void Apply(LevelEdit edit)
    {
        if (changesType)
        {
            Reshape(edit, segment, SettingsOf(segment.Type.GetNextSegmentType()), segment.Rotation);
            return;
        }
        edit.Set(segment, s => s.Rotation, (segment.Rotation + 1) % 4);
        edit.UpdatePainter(segment);
    }
}

/// <summary>Gives the end of a chain the next type that fits its connection, or turns a fork around that connection.</summary>
sealed class ChangeConnectedConvSegmentUndo(ConveyorSegmentData segment, bool rotates) : BaseConveyorSegmentUndo
{
    protected override void Apply(LevelEdit edit)
    {
        var model = ModelOf(segment);
        if (!model.IsSingleConnection(out var connected) || rotates && !model.CanRotateSegment())
            return;
        var (link, direction) = (segment.Links[connected], model.GetLinkDirection(connected));
        foreach (var settings in rotates ? [model.Settings] : OtherTypes().Select(SettingsOf))
        {
            if (
                !settings.TryFindRotation(
                    link.Type,
                    direction,
                    out var index,
                    out var rotation,
                    rotates ? segment.Rotation : null
                )
            )
                continue;
            Reshape(edit, segment, settings, rotation);
            edit.SetLink(segment, index, link.LinkedId);
            SnapSegments(edit, segment);
            return;
        }
    }

    IEnumerable<SegmentType> OtherTypes()
    {
        var types = ConveyorSegmentUtility.VALID_SEGMENTS;
        var next = Array.IndexOf(types, segment.Type.GetNextSegmentType());
        return types[next..].Concat(types[..next]).Where(type => type != segment.Type);
    }
}

sealed class ActivateStartSegmentUndo(ConveyorSegmentData start) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        foreach (var segment in edit.Level.ConveyorSegments)
            edit.Set(segment, s => s.IsStart, segment == start);
    }
}

/// <summary>Makes two portal segments lead to each other.</summary>
sealed class ConveyorCreatePortalLinkUndo(ConveyorSegmentData a, ConveyorSegmentData b) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        edit.Set(edit.GetOrAddFeature<ConveyorPortalData>(a), portal => portal.LinkedSegmentID, b.ID);
        edit.Set(edit.GetOrAddFeature<ConveyorPortalData>(b), portal => portal.LinkedSegmentID, a.ID);
    }
}

/// <summary>Reverses the direction of travel along a segment's chain.</summary>
sealed class ReverseDirectionConveyorUndoAction(List<ConveyorSegmentData> chain) : EditCommand
{
    /// <summary>A fork branches to the rider's right, and no type of segment is its reverse.</summary>
    public bool IsPossible =>
        chain.TrueForAll(static segment => ConveyorSegmentUtility.VALID_SEGMENTS.Contains(segment.Type));

    protected override void Apply(LevelEdit edit) =>
        chain.ForEach(segment => edit.Change(segment, segment.ReverseDirection, segment.ReverseDirection));
}
