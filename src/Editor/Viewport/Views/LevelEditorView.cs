namespace Editor.Viewport;

/// <summary>A named line over the level, in level units.</summary>
sealed class DesignLine(Color color, float width, bool isLoop)
{
    public Vector2[] Points { get; set; } = [];
    public bool IsVisible { get; set; } = true;

    public void Draw(Painter painter)
    {
        if (IsVisible)
            painter.Stroke(Points, width, color, isLoop);
    }
}

/// <summary>Draws what surrounds the objects: the grids, the game's frames, links, the selection and design lines.</summary>
sealed class LevelEditorView(
    EditorViewManager views,
    LevelModelEditor editor,
    PaintBlockContext context,
    GridController grid,
    SelectObjectsContext selection,
    ColorPaletteManager palette
) : Component
{
    /// <summary>The unit of the frames' sizes and of the snap grid.</summary>
    public const float CELL_SIZE = 0.4f;

    public const string GAME_ZONE_1 = "GameZone1",
        GAME_ZONE_2 = "GameZone2",
        GAME_ZONE_3 = "GameZone3",
        GAME_ZONE_4 = "GameZone4";

    const float BehindAll = 2,
        AboveAll = -10,
        FrameWidth = 0.1f,
        FlashDuration = 1.12f,
        BlinkInterval = 0.14f;

    /// <summary>The frames with their sizes in cells. The last one follows the level's bounds.</summary>
    static readonly (string Name, Vector2? Cells, Color Color)[] Zones =
    [
        (GAME_ZONE_1, new(30, 35), new(84, 183, 84)),
        (GAME_ZONE_2, new(25, 30), new(177, 81, 81)),
        (GAME_ZONE_3, new(33, 33), new(69, 69, 131)),
        (GAME_ZONE_4, null, new(200, 200, 100)),
    ];

    readonly Dictionary<string, DesignLine> _frames = Zones.ToDictionary(
        static zone => zone.Name,
        static zone => new DesignLine(zone.Color, FrameWidth, isLoop: true)
    );
    readonly Dictionary<string, DesignLine> _lines = [];
    float _sinceFlash = FlashDuration;

    public RotationGizmo RotationGizmo { get; } = new();
    public LevelEditorGridLayout TowerGridLayout { get; } = new(LevelModel.BLOCK_OFFSET);
    public LevelEditorGridLayout PictureBoxGridLayout { get; } = new(LevelModel.PICTURE_SLOT_OFFSET);

    /// <summary>The bounds of the field as of the last change, without the storage.</summary>
    public Bounds LevelBounds { get; private set; }

    /// <summary>What the open settings panel edits.</summary>
    public IReadOnlyList<ObjectData> EditedObjects { get; set; } = [];

    /// <summary>The slot, container or segment that the first of two presses has marked, or <c>null</c>.</summary>
    public ObjectData? Choice
    {
        get => field != null && editor.Records.Contains(field) ? field : null;
        set;
    }

    /// <summary>Marks a record on a first press, and returns the marked one on a second press on another record.</summary>
    /// <param name="pressed">The pressed record, or <c>null</c> for a press that only clears the mark.</param>
    public T? Choose<T>(T? pressed)
        where T : ObjectData
    {
        var first = Choice as T;
        Choice = first == null ? pressed : null;
        return pressed == null || pressed == first ? null : first;
    }

    public DesignLine CreateLine(string name, Color color, float width, bool isLoop)
    {
        if (!_lines.TryAdd(name, new(color, width, isLoop)))
            Log.Warning("[LevelEditorView] Line already exists");
        return _lines[name];
    }

    public DesignLine GetLine(string name) => _frames.GetValueOrDefault(name) ?? _lines[name];

    public void RemoveLine(string name) => _lines.Remove(name);

    public bool IsVisibleLine(string name) => GetLine(name).IsVisible;

    /// <summary>Shows or hides a line. The frames cannot be switched while the level has a picture.</summary>
    public void SetVisible(string name, bool isVisible)
    {
        if (!context.PictureBoxMode || !_frames.ContainsKey(name))
            GetLine(name).IsVisible = isVisible;
    }

    public void ActivateCompactGameZone(bool isCompact)
    {
        SetVisible(GAME_ZONE_1, !isCompact);
        SetVisible(GAME_ZONE_2, isCompact);
        SetVisible(GAME_ZONE_3, !isCompact);
    }

    public bool InGameZone(Vector2 point) =>
        Vector2.Clamp(point, LevelBounds.Min.AsVector2(), LevelBounds.Max.AsVector2()) == point;

    /// <summary>Lets the level's bounds blink, to show where something is possible.</summary>
    public void FlashBounds() => _sinceFlash = 0;

    /// <summary>Returns the middle of the compact frame's top edge.</summary>
    public Vector2 GetGameZoneTopPosition() =>
        LevelBounds.Center.AsVector2() + new Vector2(0, Zones[1].Cells!.Value.Y * CELL_SIZE / 2);

    /// <summary>Centers the frames on the level.</summary>
    public void UpdateSafeZone()
    {
        LevelBounds = editor.LevelModel.CalculateBounds(storage: false);
        foreach (var (name, cells, _) in Zones)
        {
            var size = cells * CELL_SIZE ?? LevelBounds.Size.AsVector2();
            _frames[name].Points = new Rect2D(LevelBounds.Center.AsVector2(), size.X, size.Y).Points;
        }
    }

    protected override void Added()
    {
        DrawnPart.AddTo(Object, BehindAll, DrawGround);
        DrawnPart.AddTo(Object, AboveAll, DrawOverlay);
        ActivateCompactGameZone(false);
        SetVisible(GAME_ZONE_4, false);
        UpdateSafeZone();
        editor.OnLevelChanged += UpdateSafeZone;
    }

    protected override void Update(float dt) => _sinceFlash += dt;

    void DrawGround(Painter painter)
    {
        painter.At = painter.LevelSpaceOf(Object);
        var cells = TowerGridLayout.IsActive ? TowerGridLayout : PictureBoxGridLayout;
        if (cells.IsActive)
            DrawGrid(
                painter,
                cells.Position + new Vector2(cells.BlockSize / 2),
                cells.BlockSize,
                ToolArt.Mark.Fade(0.2f)
            );
        else if (grid.IsEnabled)
            DrawGrid(painter, grid.Center, grid.Step, Color.White.Fade(0.045f));
        if (!context.PictureBoxMode)
            foreach (var frame in _frames.Values)
                frame.Draw(painter);
    }

    /// <summary>Draws the lines in view, leaving out every other one until they are far enough apart.</summary>
    void DrawGrid(Painter painter, Vector2 origin, float step, Color color)
    {
        const float MinGap = 12;
        var (min, max) = (
            views.Camera.ToWorld(Vector2.Zero).AsVector2(),
            views.Camera.ToWorld(Vector2.One).AsVector2()
        );
        var pixel = 2 * views.Camera.HalfHeight / Math.Max(1, views.Display.Size.Y);
        while (step < MinGap * pixel)
            step *= 2;
        var first = Vector2.Round((min - origin) / step) * step + origin;
        for (var x = first.X; x < max.X; x += step)
            painter.Fill(new(x - pixel / 2, min.Y), new(pixel, max.Y - min.Y), color);
        for (var y = first.Y; y < max.Y; y += step)
            painter.Fill(new(min.X, y - pixel / 2), new(max.X - min.X, pixel), color);
    }

    void DrawOverlay(Painter painter)
    {
        painter.At = painter.LevelSpaceOf(Object);
        DrawLinks(painter);
        foreach (var record in selection.Union(EditedObjects))
            DrawOutline(painter, record, ToolArt.Mark);
        if (Choice is { } choice)
        {
            // The dark edge keeps the mark visible on every color.
            DrawOutline(painter, choice, ToolArt.Table, width: 0.15f);
            DrawOutline(painter, choice, Color.White);
        }
        foreach (var line in _lines.Values)
            line.Draw(painter);
        if (_sinceFlash < FlashDuration && (int)(_sinceFlash / BlinkInterval) % 2 == 0)
            painter.Stroke(_frames[GAME_ZONE_4].Points, 2 * FrameWidth, ToolArt.Warning, isLoop: true);
        RotationGizmo.Draw(painter);
    }

    /// <summary>Joins portals, lids and ropes. The lines start at the views, so that they follow a drag.</summary>
    void DrawLinks(Painter painter)
    {
        // A line stops short of a corner mark, whose number it would cover.
        const float MarkRadius = 0.4f;
        var level = editor.LevelData;
        var color = 0;
        foreach (var portal in level.ConveyorPortals)
        {
            var isDrawnFromOtherEnd =
                portal.LinkedSegmentID < portal.OwnerID
                && editor.Records.FeatureOf<ConveyorPortalData>(portal.LinkedSegmentID)?.LinkedSegmentID
                    == portal.OwnerID;
            if (
                !isDrawnFromOtherEnd
                && Join(portal.OwnerID, portal.LinkedSegmentID, 0.1f, palette.GetColorByIndex(color))
            )
                color += 2;
        }
        foreach (var (i, lid) in level.LinkedLidBlockers.Index())
        foreach (var id in lid.Links)
            Join(lid.ID, id, 0.12f, palette.GetColorByIndex(i), gap: MarkRadius);
        foreach (var rope in level.ContainerRopes)
        foreach (var id in rope.Linked)
            Join(
                rope.OwnerID,
                editor.Records.Find<ContainerRopeData>(id)?.OwnerID ?? 0,
                0.14f,
                Theme.Wood.Specular.ToColor()
            );

        bool Join(int fromId, int toId, float width, Color color, float gap = 0)
        {
            if (PlaceOf(fromId) is not { } from || PlaceOf(toId) is not { } to)
                return false;
            var inset = (to - from) * (gap / Math.Max(Vector2.Distance(from, to), 1));
            painter.Stroke([from + inset, to - inset], width, color);
            return true;
        }
    }

    Vector2? PlaceOf(int id) =>
        views.FindView<GraphObjectView>(id) is { IsActive: true } view
            ? Project(view is ICornerMark mark ? mark.MarkPosition : view.Object.WorldPosition())
            : null;

    void DrawOutline(Painter painter, ObjectData record, Color color, float width = 0.07f)
    {
        const float Margin = 0.16f;
        if (views.FindView<GraphObjectView>(record.ID) is not { IsActive: true } view)
            return;
        var side = record is ConveyorSegmentData ? LevelModel.SEGMENT_SIZE : ContainerModel.SLOT_SIZE;
        var rect = editor.FindModel<IRect2D>(record.ID)?.CreateRect2D(local: true);
        var size = rect is { } area ? new Vector2(area.Width, area.Height) + new Vector2(Margin) : new(side);
        var offset = record is FigureGeneratorData ? FigureGeneratorModel.CenterOffset : Vector2.Zero;

        // A figure generator's view takes whole quarter turns into its drawing instead of its angle.
        var degrees = editor.Records.OwnerOf(record)?.GetRotation()
            ?? view.Object.Angle
                + (record is FigureGeneratorData figures ? 90 * MathF.Round(figures.Rotation / 90) : 0);
        if (view is ContainerView container)
        {
            // Around the side wall too, which lies below the frame however the container is turned.
            const float Border = 12;
            size = (container.FrameSize + new Vector2(Border, Border + TrayArt.Height)) * LevelScene.UnitSize;
            offset = new(0, -TrayArt.Height / 2 * LevelScene.UnitSize);
            degrees -= 90 * container.QuarterTurns;
        }
        var outline = new Rect2D(
            Project(view.Object.WorldPosition()),
            offset,
            size.X,
            size.Y,
            float.DegreesToRadians(degrees)
        );
        painter.Stroke(outline.Points, width, color, isLoop: true);
    }

    Vector2 Project(Vector3 position) => position.AsVector2() + views.Camera.Rise(position.Z);
}

/// <summary>Shows by how much an object is being turned, and the resulting angle.</summary>
sealed class RotationGizmo
{
    const float Radius = 1.5f,
        ArcStep = 5;

    Vector2 _center;
    float _start,
        _turn;

    public bool IsActive { get; private set; }

    public void Show(Vector2 center, float startAngle, float turn)
    {
        IsActive = true;
        _center = center;
        _start = startAngle;
        _turn = turn;
    }

    public void Hide() => IsActive = false;

    /// <summary>Draws in level units.</summary>
    public void Draw(Painter painter)
    {
        if (!IsActive)
            return;
        var arc = Enumerable
            .Range(0, (int)(MathF.Abs(_turn) / ArcStep) + 1)
            .Select(i =>
                _center + Rect2D.Rotate(new(0, Radius), float.DegreesToRadians(_start + Math.Sign(_turn) * i * ArcStep))
            );
        painter.Stroke([_center, .. arc], 0.06f, ToolArt.Warning, isLoop: true);
        painter.At =
            Matrix3x2.CreateScale(LevelScene.UnitSize, -LevelScene.UnitSize)
            * Matrix3x2.CreateTranslation(_center)
            * painter.At;
        painter.DrawTag(Vector2.Zero, (int)MathF.Round(_start + _turn));
    }
}
