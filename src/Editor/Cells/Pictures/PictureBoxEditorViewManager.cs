namespace Editor.Cells;

/// <summary>Follows the level's first picture: its size, its largest group of misplaced blocks, and the caps.</summary>
sealed class PictureBoxEditorViewManager(LevelModelEditor editor, EditorViewManager views, PaintBlockContext context)
    : IInitialize
{
    readonly GridBlockGroupAnalyzer _groups = new(PictureBoxBlockGroupPlanner.IsExtractableBlock);
    List<Vector2Int> _maxGroup = [];

    public event Action? Changed;

    /// <summary>The columns and rows, or <c>null</c> if the picture has no slots.</summary>
    public Vector2Int? Size { get; private set; }

    public int MaxBlockGroupSize => _maxGroup.Count;

    /// <summary>Whether the slots show the finished picture instead of their blocks.</summary>
    public bool CapVisible => context.CapVisible;

    PictureBoxData? Box => editor.LevelData.PictureBoxes.FirstOrDefault();

    public void Initialize() => editor.OnLevelChanged += NotifyChanged;

    public void SetCapVisible(bool isVisible)
    {
        if (CapVisible == isVisible)
            return;
        context.CapVisible = isVisible;
        editor.LevelData.PictureBoxes.ForEach(views.TryUpdateView);
        Changed?.Invoke();
    }

    public void HighlightMaxBlockGroup()
    {
        if (Box is { } box)
            views.FindView<PictureBoxEditorView>(box.ID)?.Highlight(_maxGroup);
    }

    void NotifyChanged()
    {
        if (Box == null)
            return;
        var before = (Size, MaxBlockGroupSize);
        var box = editor.FindModel<PictureBoxModel>(Box.ID)!;
        var cells = box.Slots.Select(static slot => slot.LayoutPosition).ToList();
        Size = cells.Count == 0 ? null : new(Span(static cell => cell.X), Span(static cell => cell.Y));
        _maxGroup = _groups.TryGetMaxGroup(box, out var group)
            ? [.. group.Slots!.Select(static slot => slot.LayoutPosition)]
            : [];
        if (before != (Size, MaxBlockGroupSize))
            Changed?.Invoke();

        int Span(Func<Vector2Int, int> axis) => cells.Max(axis) - cells.Min(axis) + 1;
    }
}
