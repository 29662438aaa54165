namespace Editor.Viewport;

enum ConveyorSelectType
{
    None,
    Pivot,
    Segment,
}

/// <summary>What the conveyor tools have picked: a link handle, or a segment with all that are linked to it.</summary>
sealed class SelectConveyorModel(LevelModelEditor editor, EditorViewManager views)
{
    public ConveyorSelectType SelectType =>
        Segment != null ? ConveyorSelectType.Segment
        : Link != null ? ConveyorSelectType.Pivot
        : ConveyorSelectType.None;

    public ConveyorSegmentData? Segment { get; private set; }
    public SegmentFreeLinkData? Link { get; private set; }
    public List<ConveyorSegmentData> Chain { get; private set; } = [];

    /// <summary>The segments of the chain that have at most one connection.</summary>
    public List<ConveyorSegmentData> ChainEnds =>
        Chain.FindAll(segment => editor.ConveyorConfig.ToEditorModel(segment).IsSingleConnection(out _));

    public Vector2 MinPos =>
        Chain.Select(static segment => segment.Position).Aggregate(Vector2.PositiveInfinity, Vector2.Min);
    public Vector2 MaxPos =>
        Chain.Select(static segment => segment.Position).Aggregate(Vector2.NegativeInfinity, Vector2.Max);

    public void ResetSelection()
    {
        Segment = null;
        Link = null;
        Chain = [];
    }

    public void DoSelection(ConveyorSegmentData segment)
    {
        Link = null;
        Segment = segment;
        Chain = editor.Records.CreateChain(segment);
    }

    /// <summary>Picks the handle or the segment at a point of the view.</summary>
    public void DoSelection(Vector2 point)
    {
        ResetSelection();
        if (views.AreaAt(point)?.Object.Get<ConveyorSegmentLinkEditor>() is { } handle)
            Link = handle.Link;
        else if (views.RecordAt(point) is ConveyorSegmentData segment)
            DoSelection(segment);
    }

    public bool IsSelected(ConveyorSegmentData segment) => Chain.Contains(segment);

    /// <summary>Moves the chain's views, but not its records.</summary>
    public void MoveConveyorToOffset(Vector2 offset) =>
        Chain.ForEach(segment => views.PreviewPosition(segment, segment.Position + offset));

    public void ResetConveyorPosition() => MoveConveyorToOffset(Vector2.Zero);
}
