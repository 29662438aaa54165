namespace Editor.Windows;

/// <summary>Shows one of several texts and opens a list to pick another.</summary>
sealed class Dropdown : ToolButton
{
    const int MaxRows = 12;

    readonly Action<int, string>? _changed;
    ContextMenuWindow? _menu;

    public Dropdown(Action<int, string>? changed = null)
        : base("", style: ButtonStyle.Inlay)
    {
        _changed = changed;
        Caption.Grow = 1;
        Content.Pack = Align.Start;
        Add(new Picture(Icons.ArrowDown) { Place = Place.At(1, 0.5f, 18, 18, -4), Tint = ToolArt.Quiet });
    }

    public IReadOnlyList<string> Choices { get; private set; } = [];

    /// <summary>The index of the shown choice, or -1. Setting it does not call the handler.</summary>
    public int Index
    {
        get;
        set
        {
            field = value >= 0 && value < Choices.Count ? value : -1;
            Text = Value ?? "";
            Content.Padding = new(10, 0, 24, 0);
        }
    } = -1;

    public string? Value => Index < 0 ? null : Choices[Index];

    public void SetChoices(IEnumerable<string> choices, int index = -1)
    {
        Choices = [.. choices];
        Index = index;
    }

    public override void Draw(Painter painter) => painter.DrawNineSlice(ToolArt.Inlay, Size);

    protected override Vector2 MeasureContent(float width) => new(110, ToolArt.ControlHeight);

    protected override void Click()
    {
        if (Choices.Count == 0)
            return;
        var list = new ToolList
        {
            Items = Choices,
            Picked = Pick,
            Place = Place.Top(Math.Min(Choices.Count, MaxRows) * ToolArt.RowHeight),
        };
        if (Index >= 0)
            list.Select(Index);
        _menu ??= new(Object.FindInParents<ToolRoot>()!);
        _menu.ResetMenuItems();
        _menu.AddElement(list);
        _menu.Width = Size.X;
        _menu.Show(this);
    }

    void Pick(int index)
    {
        _menu!.Hide();
        if (index == Index)
            return;
        Index = index;
        _changed?.Invoke(index, Choices[index]);
    }
}

/// <summary>A scrolling list of texts. With several selectable rows, Control toggles one and Shift adds a range.</summary>
sealed class ToolList : Element
{
    readonly RecyclingList<ListRow> _list;
    readonly SortedSet<int> _selected = [];
    int _anchor;

    public ToolList()
    {
        _list = new(ToolArt.RowHeight, () => new(this), Bind, ToolArt.ScrollBarScale) { Gap = 0 };
        Add(_list);
    }

    public bool IsMultiSelect { get; init; }

    /// <summary>Called with the index of a clicked row, after the selection has changed.</summary>
    public Action<int>? Picked { get; set; }

    public ScrollArea Scroll => _list.Scroll;

    /// <summary>The selected indices in ascending order.</summary>
    public IReadOnlyCollection<int> Selected => _selected;

    /// <summary>The texts of the rows. Rows that no longer exist leave the selection.</summary>
    public IReadOnlyList<string> Items
    {
        get;
        set
        {
            field = value;
            _selected.RemoveWhere(index => index >= value.Count);
            _list.Count = value.Count;
        }
    } = [];

    /// <summary>Selects one row and scrolls to it.</summary>
    public void Select(int index)
    {
        SetSelection([index]);
        _list.ScrollTo(index);
    }

    public void SetSelection(IEnumerable<int> indices)
    {
        _selected.Clear();
        _selected.UnionWith(indices);
        _list.Refresh();
    }

    void Bind(ListRow row, int index)
    {
        row.Index = index;
        row.Text = Items[index];
        row.IsChosen = _selected.Contains(index);
    }

    void Pick(int index, KeyModifiers modifiers)
    {
        if (IsMultiSelect && modifiers.HasFlag(KeyModifiers.Shift))
        {
            _anchor = Math.Min(_anchor, Items.Count - 1);
            SetSelection(Enumerable.Range(Math.Min(_anchor, index), Math.Abs(_anchor - index) + 1));
        }
        else
        {
            _anchor = index;
            if (!IsMultiSelect || !modifiers.HasFlag(KeyModifiers.Control))
                _selected.Clear();
            if (!_selected.Remove(index))
                _selected.Add(index);
            _list.Refresh();
        }
        Picked?.Invoke(index);
    }

    sealed class ListRow : ToolButton
    {
        readonly ToolList _owner;
        KeyModifiers _modifiers;

        public ListRow(ToolList owner)
            : base("", style: ButtonStyle.Flat)
        {
            _owner = owner;
            Content.Pack = Align.Start;
        }

        public int Index { get; set; }

        public override void OnPointer(in PointerEvent e, bool inside)
        {
            _modifiers = e.Modifiers;
            base.OnPointer(e, inside);
        }

        protected override void Click() => _owner.Pick(Index, _modifiers);
    }
}
