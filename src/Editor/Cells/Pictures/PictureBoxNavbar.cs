namespace Editor.Cells;

/// <summary>The bar of a level with a picture: clearing, the fill tool with its limits, the picture's numbers and the caps.</summary>
sealed class PictureBoxNavbar : Navbar
{
    readonly PaintBlockContext _context;
    readonly PictureBoxEditorViewManager _pictures;
    readonly PaintManager _paint;
    readonly PictureBoxBlockFillSettings _settings;
    readonly Row _fillSettings;
    readonly NumberField<int> _min,
        _max;
    readonly Label _size;
    readonly ToolButton _done,
        _fill,
        _random,
        _maxGroup,
        _caps;

    public PictureBoxNavbar(
        EditorLayout layout,
        PaintBlockContext context,
        PictureBoxEditorViewManager pictures,
        PaintManager paint,
        PaintPictureBoxController tool,
        PictureBoxBlockFillSettings settings
    )
        : base(40)
    {
        _context = context;
        _pictures = pictures;
        _paint = paint;
        _settings = settings;
        Add(ToolText.Quiet("Picture"));
        this.AddButton("Clear blocks", tool.ClearAllBlocks).Icon = Icons.Eraser;
        _fill = this.AddButton("Fill", () => paint.ChangeBrushMode(BrushEditMode.PictureBoxBlockFillMode));
        _fill.Icon = Icons.Paint;
        _fillSettings = this.AddRow();
        _fillSettings.AddSeparator();
        _min = AddLimit("Min", settings.SetMin);
        _max = AddLimit("Max", settings.SetMax);
        _random = _fillSettings.AddButton("Rnd", () => settings.SetRandomFill(!settings.RandomFill));
        _random.Hint = "Draw each group's size between Min and Max";
        this.AddSpacer();
        _size = this.Append(ToolText.Heading(""));
        this.AddSeparator();
        _maxGroup = this.AddButton("", pictures.HighlightMaxBlockGroup, ButtonStyle.Flat);
        _caps = this.AddButton(Icons.ShowOff, "Show the finished picture", () =>
            pictures.SetCapVisible(!pictures.CapVisible)
        );
        _done = this.AddButton("Done", () => paint.ChangeBrushMode(BrushEditMode.None));
        context.PropertyChanged += Refresh;
        pictures.Changed += Refresh;
        paint.OnBrushModeChanged += Refresh;
        settings.Changed += Refresh;
        Refresh();
        layout.Top.Add(this);
    }

    NumberField<int> AddLimit(string name, Action<int> set)
    {
        var field = _fillSettings.AddNumber(name, 0);
        field.Committed = value =>
        {
            set(value);
            Refresh();
        };
        return field;
    }

    void Refresh()
    {
        var isFilling = _paint.BrushEditMode == BrushEditMode.PictureBoxBlockFillMode;
        this.SetVisible(_context.PictureBoxMode);
        _done.SetVisible(_paint.BrushEditMode == BrushEditMode.PictureBoxMode);
        _fill.IsChosen = isFilling;
        _fillSettings.SetVisible(isFilling);
        _min.Value = _settings.Min;
        _max.Value = _settings.Max;
        _random.IsChosen = _settings.RandomFill;
        _size.SetLiteral(_pictures.Size is var (width, height) ? $"{width} x {height}" : "");
        _maxGroup.Text = $"Max Group: {_pictures.MaxBlockGroupSize}";
        _maxGroup.IsInteractable = _pictures.MaxBlockGroupSize > 0;
        _caps.Icon = _pictures.CapVisible ? Icons.Show : Icons.ShowOff;
        _caps.IsChosen = _pictures.CapVisible;
    }
}
