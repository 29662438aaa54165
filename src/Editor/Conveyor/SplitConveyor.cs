namespace Editor.Conveyor;

/// <summary>A grabbed conveyor, and the point at which a horizontal and a vertical cut cross it.</summary>
sealed class SplitConveyorData
{
    /// <summary>How far from a cut a link's handle may be to count as a joint.</summary>
    const float MIN_LINK_DIST = 0.15f;

    const float Step = LevelModel.SEGMENT_SIZE;

    readonly LevelModelEditor _editor;

    /// <summary>Includes the segments that have been cut out, because undo may bring them back.</summary>
    readonly HashSet<ConveyorSegmentData> _segments;

    public SplitConveyorData(LevelModelEditor editor, IEnumerable<ConveyorSegmentData> chain)
    {
        const float Tolerance = 0.01f;
        _editor = editor;
        _segments = [.. chain];
        var steps = Vector2.Truncate((Max - Min) / Step + new Vector2(Tolerance));
        Center = Min + Step * (Vector2.Truncate((steps + Vector2.One) / 2) + new Vector2(-0.5f, 0.5f));
    }

    public Vector2 Center { get; private set; }

    IEnumerable<ConveyorSegmentData> Segments => _editor.LevelData.ConveyorSegments.Where(_segments.Contains);
    Vector2 Min => Segments.Select(static segment => segment.Position).Aggregate(Vector2.PositiveInfinity, Vector2.Min);
    Vector2 Max => Segments.Select(static segment => segment.Position).Aggregate(Vector2.NegativeInfinity, Vector2.Max);

    public void AddSegment(ConveyorSegmentData segment) => _segments.Add(segment);

    /// <summary>Moves the center by one segment, unless that takes it out of the conveyor.</summary>
    public void MoveCenter(Direction direction)
    {
        var along = direction.ToVector();
        var moved = Center + along * Step;
        if (Segments.Any(segment => Vector2.Dot(segment.Position - moved, along) >= 0))
            Center = moved;
    }

    /// <summary>Returns the segments on one side of the center.</summary>
    public List<ConveyorSegmentData> GetPart(Direction side) =>
        [.. Segments.Where(segment => Vector2.Dot(segment.Position - Center, side.ToVector()) > 0)];

    /// <summary>Returns the links of the left or the top part that lie on the cut which bounds a side.</summary>
    public List<SegmentFreeLinkData> GetJoints(Direction side)
    {
        var near = side is Direction.Left or Direction.Right ? Direction.Left : Direction.Top;
        return
        [
            .. GetPart(near)
                .Select(_editor.ConveyorConfig.ToEditorModel)
                .SelectMany(segment =>
                    Enumerable
                        .Range(0, segment.Settings.Links.Length)
                        .Select(index => new SegmentFreeLinkData(segment, index))
                        .Where(link => link.Link.Type != SegmentLinkType.Portal && IsOnCut(link.HandlePosition))
                        .Take(1)
                ),
        ];

        bool IsOnCut(Vector2 point) => MathF.Abs(Vector2.Dot(point - Center, near.ToVector())) <= MIN_LINK_DIST;
    }
}

/// <summary>
/// Moves one side of a cut conveyor outwards and fills the gap with straight segments, or takes the segments beside the
/// cut out and moves that side inwards. It shrinks only where all of them are straight.
/// </summary>
sealed class SplitConveyorUndoAction(SplitConveyorData data, Direction side, bool expands) : BaseConveyorSegmentUndo
{
    protected override void Apply(LevelEdit edit)
    {
        var outwards = side.ToVector() * LevelModel.SEGMENT_SIZE;
        var joints = data.GetJoints(side);
        if (expands)
        {
            Move(edit, data.GetPart(side), outwards);
            joints.ForEach(joint => InsertLinearSegment(edit, joint));
            return;
        }
        var cutOut = joints
            .Select(joint =>
                side is Direction.Left or Direction.Top
                    ? joint.Model.Data
                    : edit.Records.Find<ConveyorSegmentData>(joint.Link.LinkedId)
            )
            .OfType<ConveyorSegmentData>()
            .ToList();
        if (cutOut.Exists(static segment => segment.Type != SegmentType.Line))
            return;
        foreach (var segment in cutOut)
        {
            var (a, b) = (segment.Links[0].LinkedId, segment.Links[1].LinkedId);
            Relink(edit, a, segment.ID, b);
            Relink(edit, b, segment.ID, a);
            edit.Delete(segment);
        }
        Move(edit, data.GetPart(side), -outwards);
    }

    void InsertLinearSegment(LevelEdit edit, SegmentFreeLinkData joint)
    {
        var neighborId = joint.Link.LinkedId;
        var (line, index) = Grow(edit, joint);
        edit.SetLink(line.Data, index, neighborId);
        Relink(edit, neighborId, joint.Model.ID, line.ID);
        data.AddSegment(line.Data);
    }

    static void Relink(LevelEdit edit, int segmentId, int oldId, int newId)
    {
        if (edit.Records.Find<ConveyorSegmentData>(segmentId) is { } segment)
            edit.SetLink(segment, segment.Links.FindIndex(link => link.LinkedId == oldId), newId);
    }
}

/// <summary>Grabs a conveyor, and stretches or shrinks it by dragging. The arrow keys move the cuts.</summary>
sealed class PaintConveyorResizeController : PaintPointerController
{
    const float RESIZE_THRESHOLD = 0.7f,
        CutLength = 100,
        CutWidth = 0.06f;
    const string HorizontalCut = "ConveyorSegment_CurHorizontal",
        VerticalCut = "ConveyorSegment_CurVertical";

    static readonly Dictionary<Key, Direction> Arrows = new()
    {
        [Key.Up] = Direction.Top,
        [Key.Right] = Direction.Right,
        [Key.Down] = Direction.Bottom,
        [Key.Left] = Direction.Left,
    };

    bool _isDragging;

    public PaintConveyorResizeController(EditorInputController input, LevelModelEditor editor)
    {
        foreach (var key in Arrows.Keys)
            input.AddListenKey(key);
        input.OnKeyPressed += KeyPressedHandler;
        editor.OnLevelLoaded += () => Grab(null);
    }

    /// <summary>The grabbed conveyor, or <c>null</c>. It stays grabbed until the mode changes.</summary>
    public SplitConveyorData? ActiveData { get; private set; }

    public override void SetMode(BrushEditMode mode)
    {
        IsActive = mode == BrushEditMode.ConveyorResize && !ModelEditor.IsGeneratorMode;
        Grab(null);
    }

    public override bool MouseDown(MouseButton button)
    {
        SaveStartMousePosition();
        _isDragging = button == MouseButton.Left;
        if (_isDragging && ActiveData == null && Pick() is ConveyorSegmentData segment)
            Grab(new(ModelEditor, Records.CreateChain(segment)));
        return false;
    }

    public override void MouseMove()
    {
        var offset = GetMouseOffset();
        var distance = Vector2.Abs(offset);
        if (!_isDragging || ActiveData == null || distance is { X: < RESIZE_THRESHOLD, Y: < RESIZE_THRESHOLD })
            return;
        SaveStartMousePosition();
        var fromCenter = StartMousePosition - ActiveData.Center;
        var side =
            distance.X > distance.Y
                ? fromCenter.X > 0
                    ? Direction.Right
                    : Direction.Left
                : fromCenter.Y < 0
                    ? Direction.Bottom
                    : Direction.Top;
        AddAction(new SplitConveyorUndoAction(ActiveData, side, expands: Vector2.Dot(offset, side.ToVector()) > 0));
    }

    void KeyPressedHandler(Key key)
    {
        if (ActiveData == null || !Arrows.TryGetValue(key, out var direction))
            return;
        ActiveData.MoveCenter(direction);
        Grab(ActiveData);
    }

    void Grab(SplitConveyorData? data)
    {
        ActiveData = data;
        ShowCutLine(HorizontalCut, new(255, 0, 0), Vector2.UnitX);
        ShowCutLine(VerticalCut, new(0, 255, 0), Vector2.UnitY);
    }

    void ShowCutLine(string name, Color color, Vector2 along)
    {
        var scene = ViewManager.EditorView;
        scene.RemoveLine(name);
        if (ActiveData is { Center: var center })
            scene.CreateLine(name, color, CutWidth, isLoop: false).Points =
            [
                center - along * CutLength,
                center + along * CutLength,
            ];
    }
}
