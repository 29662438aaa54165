namespace Editor.Viewport;

/// <summary>A curtain that lets the pointer and the eye through, except in curtain mode.</summary>
sealed class CurtainEditorView : CurtainView
{
    /// <summary>The corners that have a handle, as the signs of their offsets.</summary>
    static readonly Vector2[] Corners = [new(-1, 1), new(1, -1)];

    HitArea _area = null!;
    CurtainControlPoint[] _handles = [];

    public bool IsEditMode { get; private set; }

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        base.UpdateView(format);
        IsEditMode = format is EditorViewManager { PaintManager.BrushEditMode: BrushEditMode.CurtainMode };
        _area.Size = IsEditMode ? Model.Size : -Vector2.One;
        Fold = IsEditMode ? 0 : 0.7f;
        SignboardScale = IsEditMode ? 1 : 0;
        foreach (var (handle, corner) in _handles.Zip(Corners))
        {
            handle.Object.IsActiveSelf = IsEditMode;
            handle.Object.Position = new(
                corner * (Model.Size - new Vector2(CurtainControlPoint.Size)) / 2,
                Depth.OverBlock
            );
        }
    }

    protected override void Added()
    {
        // Playing and saving leave a curtain without targets out.
        DrawnPart.AddTo(Object, Depth.OverBlock, painter =>
        {
            if (Model.Targets.Count == 0)
                painter.DrawTag(Vector2.Zero, 0, color: ToolArt.Warning);
        });
        _area = Object.Add(new HitArea(Vector2.Zero));
        _handles = Array.ConvertAll(Corners, _ => Object.AddChild("Handle").Add(new CurtainControlPoint()));
    }
}

/// <summary>A figure generator whose housing can be picked too, and which can be unfolded above the level.</summary>
sealed class FigureGeneratorEditorView : FigureGeneratorView
{
    HitArea _area = null!;

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        var rect = Model.CreateRect2D(local: true);
        UnfoldedPosition =
            format is EditorViewManager editor && editor.Context.SelectedFigureGenerator == Model.Data
                ? editor.EditorView.GetGameZoneTopPosition() + new Vector2(0, rect.Height)
                : null;
        base.UpdateView(format);
        foreach (var slot in Model.Slots)
            Views.FindView<FigGeneratorSlotView>(slot)?.UpdateView(format);
        _area.Size = UnfoldedPosition == null ? new(rect.Width, rect.Height) : -Vector2.One;
        _area.Object.Angle = Model.Rotation - Object.Angle;
        _area.Object.Position = new(
            Rect2D.Rotate(FigureGeneratorModel.CenterOffset, float.DegreesToRadians(_area.Object.Angle)),
            0
        );
    }

    protected override void Added()
    {
        base.Added();
        _area = Object.AddChild("Body").Add(new HitArea(Vector2.Zero));
        DrawnPart.AddTo(Object, Depth.OverBlock, DrawReserve);
    }

    /// <summary>Shows the cells behind the front columns, which the game leaves unmarked.</summary>
    void DrawReserve(Painter painter)
    {
        if (UnfoldedPosition == null)
            return;
        foreach (var slot in Model.Slots.Where(static slot => !slot.IsClickable))
            painter.DrawBox(EditorMarks.Pad, slot.LocalPosition.ToRecipeUnits(), new(88), ToolArt.Seam);
    }
}
