namespace Editor.Clipboard;

/// <summary>The editor's clipboard, with its keys and its menu rows. It keeps its content when another level is opened.</summary>
sealed class CopyPasteController : IMenuRows
{
    readonly LevelModelEditor _editor;
    readonly EditorLayersManager _layers;
    readonly IUndoManager _history;
    CopiedObjects? _copied;

    [Inject]
    readonly InfoModalWindow _info = null!;

    public CopyPasteController(
        LevelModelEditor editor,
        EditorLayersManager layers,
        IUndoManager history,
        EditorInputController input,
        EditorViewManager views,
        SelectObjectsContext selection
    )
    {
        _editor = editor;
        _layers = layers;
        _history = history;
        input.OnCopyPressed += () =>
        {
            if (selection.Count > 0)
                Copy(selection);
        };
        input.OnPastePressed += () =>
        {
            var position = views.ToLevel(input.Pointer);
            if (views.EditorView.InGameZone(position))
                Paste(position);
            else if (CanPaste)
                views.EditorView.FlashBounds();
        };
    }

    public bool CanPaste => _copied is { RootObjects.Count: > 0 };

    public IEnumerable<MenuRow> Rows =>
        [
            new(MenuKind.Object, 0, "Paste", menu => Paste(menu.Position))
            {
                When = _ => CanPaste,
                InGeneratorMode = true,
            },
            new(MenuKind.Selection, 0, "Copy", menu => Copy(menu.Objects)),
            .. AxisRows("X", flipX: true),
            .. AxisRows("Y", flipX: false),
        ];

    public void Copy(IEnumerable<ObjectData> selection) => _copied = new(_editor.Records, selection);

    public void Clear() => _copied = null;

    /// <summary>Pastes around a position on the top visible layer.</summary>
    public void Paste(Vector2 position)
    {
        if (CanPaste && _layers.GetTopActiveLayer() is >= 0 and var layer)
            _history.AddAction(new PasteObjectsUndo(_copied!, layer, position));
    }

    void FlipLevel(string axis, bool flipX)
    {
        _history.AddAction(new LevelFlipUndo(flipX, !flipX));

        // A fork branches to the rider's right, and no type of segment is its mirror image.
        if (
            _editor.LevelData.ConveyorSegments.Exists(static segment =>
                segment.Type is SegmentType.TShape or SegmentType.TShapeFlip
            )
        )
            _info.Show($"Flip {axis}", "Forks cannot be mirrored, so they have only moved. Undo takes the flip back.");
    }

    MenuRow[] AxisRows(string axis, bool flipX) =>
        [
            new(MenuKind.Object, 140, $"Flip {axis}", _ => FlipLevel(axis, flipX)),
            new(MenuKind.Selection, 100, $"Flip {axis}", menu =>
                _history.AddAction(new FlipSelectedObjectDataUndo(menu.Objects, flipX, !flipX))
            ),
            new(MenuKind.Selection, 200, $"Mirror {axis}", menu =>
            {
                _history.AddAction(new MirrorSelectedObjectsDataUndo(menu.Objects, flipX, !flipX));
                Clear();
            }),
        ];
}
