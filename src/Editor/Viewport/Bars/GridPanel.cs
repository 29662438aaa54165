namespace Editor.Viewport;

/// <summary>The bar with the snap grid, the frames, the block shape and the way out of the generator modes.</summary>
sealed class GridPanel : Navbar
{
    const string EnabledKey = "LevelEditorGrid.Enabled",
        CompactKey = "LevelEditorGrid.CompactZone.Enabled",
        SizeKey = "LevelEditorGrid.GridSize";

    static readonly (BlockShape Shape, Sprite Icon)[] Shapes =
    [
        (BlockShape.Box, Icons.Cube),
        (BlockShape.Cylinder, Icons.Circle),
        (BlockShape.Triangular, Icons.Triangle),
    ];

    readonly GridController _grid;
    readonly PaintBlockContext _context;
    readonly ISettings _settings;
    readonly EventDispatcher _dispatcher;
    readonly Row _sizes;
    readonly Label _size;
    readonly ToolToggle _compact;
    readonly ToolButton[] _shapes;
    readonly ToolButton _generatorClose;

    public GridPanel(
        EditorLayout layout,
        EditorViewManager views,
        GridController grid,
        PaintBlockContext context,
        ISettings settings,
        EventDispatcher dispatcher
    )
        : base(36)
    {
        _grid = grid;
        _context = context;
        _settings = settings;
        _dispatcher = dispatcher;
        var snap = this.AddToggle("Snap grid", settings.GetInt(EnabledKey, 1) == 1, SetGrid);
        _sizes = this.AddRow();
        _sizes.AddButton(Icons.Minus, "Finer grid", () => SetSize(grid.GridSizeIndex - 1));
        _size = _sizes.AddLabel("");
        _sizes.AddButton(Icons.Plus, "Coarser grid", () => SetSize(grid.GridSizeIndex + 1));
        _compact = this.AddToggle("Compact frame", settings.GetInt(CompactKey) == 1, isOn =>
        {
            settings.Set(CompactKey, isOn ? 1 : 0);
            views.EditorView.ActivateCompactGameZone(isOn);
        });
        this.AddSeparator();
        Add(ToolText.Quiet("Shape"));
        _shapes = Array.ConvertAll(Shapes, shape =>
            this.AddButton(shape.Icon, $"{shape.Shape}", () => context.Shape = shape.Shape)
        );
        this.AddToggle("Empty containers", context.BoxEmpty, isOn => context.BoxEmpty = isOn);
        this.AddSpacer();
        _generatorClose = this.AddButton("Close generator", CloseGeneratorMode, ButtonStyle.Danger);
        HideGeneratorClose();
        SetGrid(snap.Value);
        SetSize(settings.GetInt(SizeKey));
        views.EditorView.ActivateCompactGameZone(_compact.Value);
        context.PropertyChanged += Refresh;
        Refresh();
        layout.Center.Add(this);
    }

    void SetGrid(bool isOn)
    {
        _grid.IsEnabled = isOn;
        _settings.Set(EnabledKey, isOn ? 1 : 0);
        _sizes.SetVisible(isOn);
    }

    void SetSize(int index)
    {
        _grid.GridSizeIndex = index;
        _settings.Set(SizeKey, _grid.GridSizeIndex);
        _size.SetLiteral(FormattableString.Invariant($"{_grid.GridSize:0.0}"));
    }

    void Refresh()
    {
        _compact.SetVisible(!_context.PictureBoxMode);
        for (var i = 0; i < _shapes.Length; i++)
            _shapes[i].IsChosen = Shapes[i].Shape == _context.Shape;
    }

    void CloseGeneratorMode()
    {
        if (_context.GeneratorMode)
            _dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.GENERATOR_MODE_OFF));
        else if (_context.FigureGeneratorMode)
            _dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.FIG_GEN_MODE_OFF));
    }

    [EventHandler(EditorLevelLayersEvent.GENERATOR_MODE), EventHandler(EditorLevelLayersEvent.FIG_GEN_MODE)]
    void ShowGeneratorClose() => _generatorClose.SetVisible(true);

    [EventHandler(EditorLevelLayersEvent.GENERATOR_MODE_OFF), EventHandler(EditorLevelLayersEvent.FIG_GEN_MODE_OFF)]
    void HideGeneratorClose() => _generatorClose.SetVisible(false);
}
