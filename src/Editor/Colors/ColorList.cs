namespace Editor.Colors;

/// <summary>A scrolling list of palette colors, with arrows that move an entry if it can be ordered.</summary>
sealed class ColorList : Element
{
    const int VisibleRows = 10;
    const float RowGap = 2;

    readonly RecyclingList<ColorItemView> _list;

    public ColorList(ColorPaletteManager palette, bool hasArrows)
    {
        _list = new(
            ToolArt.ControlHeight,
            () => new(this, hasArrows),
            (row, i) => row.BindData(i, Colors[i], palette),
            ToolArt.ScrollBarScale
        )
        {
            Gap = RowGap,
        };
        Add(_list);
    }

    /// <summary>Called with the place of a clicked entry.</summary>
    public Action<int>? Clicked { get; set; }

    /// <summary>Called whenever <see cref="Colors"/> is set or an entry is moved.</summary>
    public Action? Changed { get; init; }

    public IReadOnlyList<int> Colors
    {
        get;
        set
        {
            field = value;
            _list.Count = value.Count;
            Changed?.Invoke();
        }
    } = [];

    protected override Vector2 MeasureContent(float width) => new(100, VisibleRows * (ToolArt.ControlHeight + RowGap));

    void Swap(int a, int b)
    {
        if (b < 0 || b >= Colors.Count)
            return;
        int[] colors = [.. Colors];
        (colors[a], colors[b]) = (colors[b], colors[a]);
        Colors = colors;
    }

    sealed class ColorItemView : Row
    {
        readonly ToolButton _button;
        int _index;

        public ColorItemView(ColorList list, bool hasArrows)
        {
            Gap = RowGap;
            _button = this.AddButton("", () => list.Clicked?.Invoke(_index));
            _button.Grow = 1;
            _button.Content.Pack = Align.Start;
            if (!hasArrows)
                return;
            this.AddButton(Icons.ArrowUp, "Earlier", () => list.Swap(_index, _index - 1));
            this.AddButton(Icons.ArrowDown, "Later", () => list.Swap(_index, _index + 1));
        }

        public void BindData(int index, int color, ColorPaletteManager palette)
        {
            _index = index;
            _button.Text = $"{color}";
            _button.SetPicture(EditorMarks.Block(palette.GetBlockColorPalette(color)), 20);
        }
    }
}

/// <summary>A pop-up list of the palette's colors.</summary>
sealed class SelectColorContextMenu : ContextMenuWindow
{
    readonly ColorPaletteManager _palette;
    readonly ColorList _list;

    public SelectColorContextMenu(ToolRoot root, ColorPaletteManager palette)
        : base(root)
    {
        _palette = palette;
        Width = 130;
        AddLabel("Select color");
        _list = MenuRoot.Append(new ColorList(palette, hasArrows: false));
    }

    /// <param name="selected">Called with the palette index of the chosen color.</param>
    public void Show(Vector2 position, Action<int>? selected)
    {
        _list.Colors = [.. Enumerable.Range(0, _palette.ColorsCount)];
        _list.Clicked = index =>
        {
            Hide();
            selected?.Invoke(index);
        };
        Show(position);
    }
}
