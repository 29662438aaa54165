namespace Editor.Viewport;

/// <summary>Offers the mechanics, container sizes and colors that the brush mode paints with.</summary>
sealed class PaletteBar : Navbar
{
    const int AnyColor = -1;
    const float TileSize = 34;

    static readonly Vector2Int[] Sizes =
    [
        new(2, 1),
        new(1, 2),
        new(2, 2),
        new(2, 3),
        new(3, 2),
        new(2, 4),
        new(4, 2),
        new(2, 5),
        new(5, 2),
        new(2, 6),
        new(6, 2),
        new(3, 3),
        new(3, 4),
        new(4, 3),
        new(4, 4),
    ];

    static readonly Vector2Int[] GeneratorInvalidSizes = [new(2, 5), new(4, 4), new(5, 2), new(6, 2), new(2, 6)];

    readonly PaintManager _paint;
    readonly PaintBlockContext _context;
    readonly ColorPaletteManager _palette;
    readonly EditorInputController _input;
    readonly Row _content = new() { Gap = 14 };
    readonly Row _conveyorMechanics,
        _containerMechanics,
        _blockMechanics,
        _blocks,
        _colors;
    readonly List<(ToolButton Button, Func<bool> IsChosen)> _choices = [];
    readonly List<ToolButton> _colorButtons = [];
    readonly List<ToolButton> _largeSizes = [];
    ToolButton? _anyColor;

    public PaletteBar(
        EditorLayout layout,
        LevelEditorSettings settings,
        PaintManager paint,
        PaintBlockContext context,
        ColorPaletteManager palette,
        EditorInputController input
    )
        : base(50)
    {
        _paint = paint;
        _context = context;
        _palette = palette;
        _input = input;
        _conveyorMechanics = AddMechanics(settings.ConveyorMechanics);
        _containerMechanics = AddMechanics(settings.ContainerMechanics);
        _blockMechanics = AddMechanics(settings.BlockMechanics);
        _blocks = AddBlocks();
        _colors = AddGroup();
        var scroll = new ScrollArea(_content, isSideways: true);
        this.Append(new Element { scroll, new ScrollBar(scroll, ToolArt.ScrollBarScale) }).Grow = 1;
        Align = Align.Stretch;
        paint.OnBrushModeChanged += FollowMode;
        context.PropertyChanged += Refresh;
        context.MechanicChanged += Refresh;
        FollowMode();
        layout.Bottom.Add(this);
    }

    Row? MechanicRow =>
        _paint.BrushEditMode switch
        {
            BrushEditMode.Conveyor => _conveyorMechanics,
            BrushEditMode.ColorContainer => _containerMechanics,
            BrushEditMode.ColorBlock or BrushEditMode.TowerMode or BrushEditMode.PictureBoxMode => _blockMechanics,
            _ => null,
        };

    /// <summary>Chooses a color, which drops the mechanic.</summary>
    public void SelectColor(int index)
    {
        OnSelectMechanic(PaintBlockContext.NoMechanic);
        _context.Color = index;
    }

    /// <summary>Chooses a mechanic, or drops it if it is chosen.</summary>
    public void OnSelectMechanic(LevelObjectType type)
    {
        if (MechanicRow != null)
            _context.Mechanic = type == _context.Mechanic ? PaintBlockContext.NoMechanic : type;
    }

    Row AddGroup() => _content.Append(new Row { Gap = 4 });

    Row AddMechanics(IEnumerable<EditorMechanic> mechanics)
    {
        var row = AddGroup();
        foreach (var (key, type) in mechanics)
        {
            _input.AddHotkey(key, () => OnSelectMechanic(type));
            var button = AddTile(row, MechanicIcons.Of(type), $"{MechanicIcons.NameOf(type)} ({key})", () =>
                OnSelectMechanic(type)
            );
            _choices.Add((button, () => _context.Mechanic == type));
        }
        return row;
    }

    Row AddBlocks()
    {
        var row = AddGroup();
        AddBlock("GNR", LevelObjectType.Generator).Hint = "Generator of containers";
        AddBlock("Fig GNR", LevelObjectType.FigureGenerator).Hint = "Generator of blocks";
        foreach (var size in Sizes)
        {
            var button = AddBlock($"{size.X}x{size.Y}", LevelObjectType.Container, size);
            if (GeneratorInvalidSizes.Contains(size))
                _largeSizes.Add(button);
        }
        return row;

        ToolButton AddBlock(string text, LevelObjectType type, Vector2Int? size = null)
        {
            var button = row.AddButton(text, () =>
            {
                _context.BoxSize = size ?? _context.BoxSize;
                _context.Mechanic = type;
            });
            _choices.Add((button, () => _context.Mechanic == type && (size == null || size == _context.BoxSize)));
            return button;
        }
    }

    static ToolButton AddTile(Row row, Sprite picture, string hint, Action clicked)
    {
        var button = row.AddButton(picture, hint, clicked);
        button.SetPicture(picture, TileSize - 8);
        button.FixedSize = new(TileSize);
        return button;
    }

    void FollowMode()
    {
        var mode = _paint.BrushEditMode;
        foreach (var row in (Row[])[_conveyorMechanics, _containerMechanics, _blockMechanics])
            row.SetVisible(row == MechanicRow && row.Any());
        _blocks.SetVisible(mode == BrushEditMode.Container);
        _colors.SetVisible(
            MechanicRow != null && mode != BrushEditMode.Conveyor
                || mode is BrushEditMode.Container or BrushEditMode.CurtainMode or BrushEditMode.PictureBoxBlockFillMode
        );
        OnSelectMechanic(PaintBlockContext.NoMechanic);
        if (_context.Color == AnyColor)
            SelectColor(0);
        Refresh();
    }

    void Refresh()
    {
        if (_colorButtons.Count != _palette.ColorsCount)
            RebuildColorButtons();
        foreach (var (i, button) in _colorButtons.Index())
            button.IsChosen = i == _context.Color;
        _anyColor!.IsChosen = _context.Color == AnyColor;
        _anyColor.SetVisible(_paint.BrushEditMode == BrushEditMode.CurtainMode);
        foreach (var (button, isChosen) in _choices)
            button.IsChosen = isChosen();
    }

    void RebuildColorButtons()
    {
        _colors.Object.DestroyChildren();
        _colorButtons.Clear();
        foreach (var index in Enumerable.Range(0, _palette.ColorsCount))
        {
            var color = _palette.GetBlockColorPalette(index);
            _colorButtons.Add(
                AddTile(_colors, EditorMarks.Block(color), $"{color.Name} ({index})", () => SelectColor(index))
            );
        }
        _anyColor = _colors.AddButton("Any", () => SelectColor(AnyColor));

        // The palette shrinks when a level loses its picture.
        if (_context.Color >= _palette.ColorsCount)
            _context.Color = 0;
    }

    [EventHandler(EditorLevelLayersEvent.GENERATOR_MODE)]
    void HideGeneratorInvalidContainers() => _largeSizes.ForEach(static button => button.SetVisible(false));

    [EventHandler(EditorLevelLayersEvent.GENERATOR_MODE_OFF)]
    void ShowAllContainers() => _largeSizes.ForEach(static button => button.SetVisible(true));
}
