namespace Editor.Viewport;

/// <summary>The bar with the paint tools, the camera's angle and the play button.</summary>
sealed class BottomNavbar : Navbar
{
    /// <summary>The tools in the order of their digit keys.</summary>
    static readonly (string Name, Sprite Icon, BrushEditMode Mode, string Gestures)[] Tools =
    [
        (
            "Conveyor",
            Icons.Spline,
            BrushEditMode.Conveyor,
            "click places a segment, or lengthens a conveyor at its handle. Click an end to change its shape, drag to move"
                + " the conveyor, right click to remove a segment"
        ),
        (
            "Resize",
            Icons.Resize,
            BrushEditMode.ConveyorResize,
            "click a conveyor, then drag away from the cuts to stretch it, or towards them to shrink it. The arrow keys"
                + " move the cuts"
        ),
        (
            "Paint container",
            Icons.Paint,
            BrushEditMode.ColorContainer,
            "drag over slots to color them with their blocks, with Control without them. Or choose a mechanic and click a"
                + " container"
        ),
        (
            "Paint block",
            Icons.Brush,
            BrushEditMode.ColorBlock,
            "drag over blocks to color them or to give them the chosen mechanic. Right-drag erases"
        ),
        (
            "Container",
            Icons.Blocks,
            BrushEditMode.Container,
            "click places the chosen size. Click an object to select, drag to move, right-drag to turn, Alt+drag selects an"
                + " area"
        ),
        (
            "Rope",
            Icons.Rope,
            BrushEditMode.ContainerRopeMode,
            "click two containers to tie them together. Right click unties one"
        ),
        (
            "Curtain",
            Icons.Curtain,
            BrushEditMode.CurtainMode,
            "click places one. Drag it to move, or a corner to resize. Control+click adds a target of the chosen color,"
                + " Control+right click removes one"
        ),
    ];

    readonly PaintManager _paint;
    readonly UISolutionContext _windows;
    readonly ILevelEditorLocal _document;
    readonly InfoModalWindow _info;

    public BottomNavbar(
        EditorLayout layout,
        PaintManager paint,
        EditorInputController input,
        UISolutionContext windows,
        ILevelEditorLocal document,
        InfoModalWindow info
    )
    {
        _paint = paint;
        _windows = windows;
        _document = document;
        _info = info;
        foreach (var (i, (name, icon, mode, gestures)) in Tools.Index())
        {
            var button = this.AddButton(name, () => SetPaintMode(mode));
            button.Icon = icon;
            button.Hint = $"{name}: {gestures}";
            button.Content.Add(ToolText.Quiet($"{i + 1}"));
            input.AddHotkey(Key.D1 + i, () => SetPaintMode(mode));
            paint.OnBrushModeChanged += () => button.IsChosen = paint.BrushEditMode == mode;
        }
        Extras = this.AddRow();
        this.AddSpacer();
        this.AddButton(Icons.Camera, "Tilt the camera (A)", input.ChangeCameraAngle);
        this.AddButton("Play", PlayClicked, ButtonStyle.Success).Icon = Icons.Play;
        layout.Bottom.Add(this);
    }

    /// <summary>The place for buttons behind the tools.</summary>
    public Row Extras { get; }

    public void SetPaintMode(BrushEditMode mode)
    {
        if (!_windows.HasBlocker)
            _paint.ChangeBrushMode(mode);
    }

    void PlayClicked()
    {
        if (!_document.PlayLevel(out var message))
            _info.Show("Can't Play Level", message!);
    }
}
