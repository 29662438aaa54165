namespace Editor.Viewport;

/// <summary>The base of the tools that drag objects. Only their views follow the pointer, until the release.</summary>
abstract class PaintDragController : PaintPointerController
{
    /// <summary>How far the snapped pointer may move in a gesture that counts as a click.</summary>
    protected const float ClickDistance = 0.005f;

    Drag? _drag;

    public override void SetMode(BrushEditMode mode)
    {
        EndDrag();
        IsActive = WorksIn(mode);
    }

    public override void MouseMove()
    {
        foreach (var (record, from) in _drag?.Items ?? [])
            ViewManager.PreviewPosition(record, from + GetMouseOffset());
    }

    public override void MouseUp(Vector2 uiPosition)
    {
        // Undo may have taken the objects away meanwhile.
        if (EndDrag() is not { } drag || !drag.Items.TrueForAll(item => Records.Contains(item.Record)))
            return;
        if (IsMovedMouse(ClickDistance))
            drag.Dropped(GetMouseOffset());
        else
            drag.Clicked?.Invoke();
    }

    protected abstract bool WorksIn(BrushEditMode mode);

    /// <param name="items">The records, each with the position from which it is dragged.</param>
    /// <param name="dropped">Called with the offset by which they were dragged.</param>
    /// <param name="clicked">Called instead if the pointer has not moved.</param>
    protected void BeginDrag(
        List<(ILevelRecord Record, Vector2 From)> items,
        Action<Vector2> dropped,
        Action? clicked = null
    )
    {
        SaveStartMousePosition();
        _drag = new(items, dropped, clicked);
    }

    /// <summary>Drags one object from grid point to grid point.</summary>
    /// <param name="move">Creates the command that moves it to a position.</param>
    protected void BeginDrag(ObjectData record, Func<Vector2, IUndoAction> move)
    {
        var from = GridController.SnapToGrid(record.GetPosition());
        BeginDrag([(record, from)], offset => AddAction(move(from + offset)));
    }

    Drag? EndDrag()
    {
        var drag = _drag;
        _drag = null;
        drag?.Items.ForEach(item => ViewManager.TryUpdateView(item.Record));
        return drag;
    }

    sealed record Drag(List<(ILevelRecord Record, Vector2 From)> Items, Action<Vector2> Dropped, Action? Clicked);
}
