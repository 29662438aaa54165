namespace Editor.Generators;

sealed class SetupFigGenSizeWidget : SettingsWindow<FigureGeneratorData>
{
    readonly NumberField<int> _deep,
        _height,
        _hideLine;

    public SetupFigGenSizeWidget(ToolRoot root)
        : base(root, "Setup Figure Generator Size")
    {
        _deep = AddNumber("Deep", "columns", 3, FigureGeneratorData.MaxSide);
        _height = AddNumber("Height", "rows", 2, FigureGeneratorData.MaxSide);
        _hideLine = AddNumber("Hide Line", "columns", 1, FigureGeneratorData.MaxSide);
    }

    protected override void Fill()
    {
        (_deep.Value, _height.Value) = Records[0].Size;
        _hideLine.Value = Records[0].HiddenLineX;
    }

    protected override void Apply(LevelEdit edit)
    {
        Records[0].Resize(edit, new(_deep.ClampedValue, _height.ClampedValue));
        edit.Set(Records[0], generator => generator.HiddenLineX, _hideLine.ClampedValue);
    }
}

/// <summary>Sets the sides on which a generator releases its containers.</summary>
sealed class SetupGeneratorDirWidget : SettingsWindow<GeneratorData>
{
    readonly List<(Direction Side, ToolToggle Toggle)> _directions;

    public SetupGeneratorDirWidget(ToolRoot root)
        : base(root, "Generator Directions")
    {
        Body.AddLabel("Directions");
        Body.AddSeparator();
        _directions = [.. Enum.GetValues<Direction>().Select(side => (side, Body.AddToggle($"{side}", false)))];
        Body.AddSeparator();
    }

    protected override bool BlocksInput => false;

    protected override void Fill()
    {
        foreach (var (side, toggle) in _directions)
            toggle.Value = Records[0].SpawnAreas.Exists(area => area.Direction == side);
    }

    protected override void Apply(LevelEdit edit) =>
        edit.SetList(
            Records[0],
            Records[0].SpawnAreas,
            _directions
                .Where(static row => row.Toggle.Value)
                .Select(static row => new GeneratorSpawnAreaData { Direction = row.Side })
        );
}

/// <summary>The rows of both kinds of generator, in the object menu and in the menu of a selected generator.</summary>
sealed class GeneratorMenuRows(
    PaintBlockContext context,
    EventDispatcher dispatcher,
    SetupFigGenSizeWidget sizeWindow,
    SetupGeneratorDirWidget directionsWindow
) : IMenuRows
{
    public IEnumerable<MenuRow> Rows =>
        [
            .. FigureGeneratorRows(MenuKind.Object, 350),
            .. GeneratorRows(MenuKind.Object, 390),
            .. FigureGeneratorRows(MenuKind.Selection, 500),
            .. GeneratorRows(MenuKind.Selection, 510),
        ];

    MenuRow[] FigureGeneratorRows(MenuKind menu, int order) =>
        [
            MenuRow.For<FigureGeneratorData>(menu, order, "FigGen Size", (generator, _) =>
                sizeWindow.Show([generator])
            ) with
            {
                When = IsFolded,
            },
            MenuRow.For<FigureGeneratorData>(menu, order + 1, "FigGen Unfold", (generator, _) =>
                Announce(EditorLevelLayersEvent.FIG_GEN_MODE, generator)
            ) with
            {
                When = IsFolded,
            },
        ];

    MenuRow[] GeneratorRows(MenuKind menu, int order) =>
        [
            MenuRow.For<GeneratorData>(menu, order, "Generator Mode", (generator, _) => Open(generator)) with
            {
                Style = ButtonStyle.Success,
            },
            MenuRow.For<GeneratorData>(menu, order + 1, "Generator Directions", (generator, _) =>
                directionsWindow.Show([generator])
            ),
        ];

    bool IsFolded(MenuContext menu) =>
        menu.Only<FigureGeneratorData>() is { } generator && generator != context.SelectedFigureGenerator;

    void Open(GeneratorData generator)
    {
        // One button closes both modes.
        if (context.FigureGeneratorMode)
            Announce(EditorLevelLayersEvent.FIG_GEN_MODE_OFF, null);
        context.SelectedGenerator = generator;
        Announce(EditorLevelLayersEvent.GENERATOR_MODE, generator);
    }

    void Announce(string type, ObjectData? record) =>
        dispatcher.Dispatch(new EditorLevelLayersEvent(type) { Record = record });
}
