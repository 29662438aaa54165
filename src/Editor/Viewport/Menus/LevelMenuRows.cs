using System.Globalization;

namespace Editor.Viewport;

/// <summary>The rows for the colors and the bounds of the whole level.</summary>
sealed class LevelMenuRows(
    IUndoManager history,
    ColorPaletteManager palette,
    LevelShuffleWidget shuffleWindow,
    LevelBoundsWidget boundsWindow
) : IMenuRows
{
    public IEnumerable<MenuRow> Rows =>
        [
            new(MenuKind.Object, 150, "Shift Color", _ => history.AddAction(new ShiftColorUndo(palette.ColorsCount))),
            new(MenuKind.Object, 160, "Level Shuffle", _ => shuffleWindow.Show()),
            new(MenuKind.Object, 170, "Level Bound", _ => boundsWindow.Show()),
        ];
}

/// <summary>Shows the level's width divided by its height, and switches the frames around it.</summary>
sealed class LevelBoundsWidget : WidgetWindow
{
    static readonly (string Label, string Frame)[] Frames =
    [
        ("30 x 35", LevelEditorView.GAME_ZONE_1),
        ("25 x 30", LevelEditorView.GAME_ZONE_2),
        ("33 x 33", LevelEditorView.GAME_ZONE_3),
        ("Level Bound", LevelEditorView.GAME_ZONE_4),
    ];

    readonly LevelModelEditor _editor;
    readonly LevelEditorView _view;
    readonly Label _aspect;
    readonly ToolToggle[] _toggles;

    public LevelBoundsWidget(ToolRoot root, LevelModelEditor editor, EditorViewManager views)
        : base(root, 200)
    {
        _editor = editor;
        _view = views.EditorView;
        SetTitle("Level Bound");
        _aspect = Body.AddField("Aspect", ToolText.Of(""));
        Body.AddSeparator();
        _toggles = Array.ConvertAll(Frames, row =>
            Body.AddToggle(row.Label, false, isOn => _view.SetVisible(row.Frame, isOn))
        );
    }

    protected override void BeforeShow()
    {
        Refresh();
        _editor.OnLevelChanged += Refresh;
    }

    protected override void BeforeHide() => _editor.OnLevelChanged -= Refresh;

    void Refresh()
    {
        var size = _view.LevelBounds.Size;
        _aspect.SetLiteral((size.X / size.Y).ToString("F2", CultureInfo.InvariantCulture));
        foreach (var (toggle, (_, frame)) in _toggles.Zip(Frames))
            toggle.Value = _view.IsVisibleLine(frame);
    }
}
