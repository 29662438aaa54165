namespace Editor.Viewport;

/// <summary>The bar with the paint tools, the camera's angle and the play button.</summary>
sealed class BottomNavbar : Navbar
{
    /// <summary>The tools in the order of their digit keys.</summary>
    static readonly (string Name, Sprite Icon, BrushEditMode Mode)[] Tools =
    [
        ("Conveyor", Icons.Spline, BrushEditMode.Conveyor),
        ("Resize", Icons.Resize, BrushEditMode.ConveyorResize),
        ("Paint container", Icons.Paint, BrushEditMode.ColorContainer),
        ("Paint block", Icons.Brush, BrushEditMode.ColorBlock),
        ("Container", Icons.Blocks, BrushEditMode.Container),
        ("Rope", Icons.Rope, BrushEditMode.ContainerRopeMode),
        ("Curtain", Icons.Curtain, BrushEditMode.CurtainMode),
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
        foreach (var (i, (name, icon, mode)) in Tools.Index())
        {
            var button = this.AddButton(name, () => SetPaintMode(mode));
            button.Icon = icon;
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
