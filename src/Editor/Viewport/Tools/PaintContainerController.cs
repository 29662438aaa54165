namespace Editor.Viewport;

/// <summary>Places, selects, moves, turns and deletes containers and generators.</summary>
sealed class PaintContainerController(EditorLayersManager layers, SelectObjectsContext selection)
    : PaintPointerController
{
    const string SELECTION_LINE = "PaintContainer.SelectionLine";
    const float ClickDistance = 0.005f,
        AngleStep = 15;

    [Inject]
    readonly ContextMenuController _menus = null!;

    readonly List<(ObjectData Record, Vector2[] Corners)> _candidates = [];
    ObjectData? _pressed;
    Gesture _gesture;
    float _turn;

    enum Gesture
    {
        None,
        Rectangle,
        Move,
        Turn,
    }

    LevelEditorView Scene => ViewManager.EditorView;

    public override void SetMode(BrushEditMode mode)
    {
        IsActive = mode == BrushEditMode.Container && !BlockContext.GeneratorMode;
        EndGesture();
        selection.ClearSelection();
    }

    public override bool MouseDown(MouseButton button)
    {
        SaveStartMousePosition();
        var isPrimary = button == MouseButton.Left;
        if (isPrimary && InputController.AltPressed)
        {
            BeginRectangle();
            return false;
        }
        _pressed = PickObject();
        if (_pressed == null)
        {
            selection.ClearSelection();
            if (isPrimary && Pick() is not (TowerSlotData or ConveyorReverseData))
                PlaceObject();
            return false;
        }
        _gesture = isPrimary ? Gesture.Move : Gesture.Turn;
        _turn = 0;
        return true;
    }

    public override void MouseMove()
    {
        if (_gesture == Gesture.Rectangle)
            UpdateRectangle();
        else if (_gesture == Gesture.Turn)
            PreviewTurn();
        else if (_gesture == Gesture.Move)
            PreviewMove();
    }

    public override void MouseUp(Vector2 uiPosition)
    {
        var gesture = _gesture;
        EndGesture();
        if (gesture is Gesture.None or Gesture.Rectangle || !Records.Contains(_pressed!))
            return;
        var hasMoved = IsMovedMouse(ClickDistance);
        if (gesture == Gesture.Move && !hasMoved)
        {
            if (!InputController.CtrlPressed)
                selection.ClearSelection();
            selection.AddSelection(_pressed!);
            return;
        }
        SelectPressed();
        if (gesture == Gesture.Move)
            MoveSelection();
        else if (hasMoved)
            TurnSelection();
        else if (InputController.CtrlPressed)
            DeleteSelectedItems();
        else
            _menus.ShowContextMenu(selection, uiPosition);
    }

    public void DeleteSelectedItems()
    {
        AddAction(new RemoveObjectUndo(selection));
        selection.ClearSelection();
    }

    /// <summary>Removes the marks of a gesture and puts the dragged views back.</summary>
    void EndGesture()
    {
        if (_gesture is Gesture.Move or Gesture.Turn)
            foreach (var record in selection)
                ViewManager.TryUpdateView(record);
        _gesture = Gesture.None;
        Scene.RemoveLine(SELECTION_LINE);
        Scene.RotationGizmo.Hide();
    }

    ObjectData? PickObject()
    {
        var record = Pick();
        if (record is ContainerSlotData or FigGeneratorSlotData)
            record = Records.OwnerOf(record);
        return record is ContainerData or GeneratorData or FigureGeneratorData ? (ObjectData)record : null;
    }

    void PlaceObject()
    {
        var layer = layers.GetTopActiveLayer();
        if (layer < 0)
            return;
        var position = GetMousePosition(withSnap: true).Rounded();
        EditCommand? command = BlockContext.Mechanic switch
        {
            LevelObjectType.Container => new CreateContainerUndo(
                position,
                layer,
                BlockContext.Key,
                BlockContext.BoxSize,
                BlockContext.BoxEmpty
            ),
            LevelObjectType.Generator => new CreateGeneratorUndo(position, layer),
            LevelObjectType.FigureGenerator => new CreateFigureGeneratorUndo(position, layer),
            _ => null,
        };
        if (command != null)
            AddAction(command);
    }

    void SelectPressed()
    {
        if (selection.IsSelected(_pressed!) || !Records.Contains(_pressed!))
            return;
        selection.ClearSelection();
        selection.AddSelection(_pressed!);
    }

    void BeginRectangle()
    {
        selection.ClearSelection();
        _gesture = Gesture.Rectangle;
        _candidates.Clear();
        var level = ModelEditor.LevelData;
        foreach (var record in (ObjectData[])[.. level.Generators, .. level.CellBlocks, .. level.FigureGenerators])
            if (record.GetLayer() is { } layer && layers.IsVisible(layer))
                _candidates.Add((record, ModelEditor.FindModel<IRect2D>(record.ID)!.CreateRect2D(local: false).Points));
        Scene.CreateLine(SELECTION_LINE, new(255, 153, 10), 0.1f, isLoop: true);
    }

    void UpdateRectangle()
    {
        var offset = GetMouseOffset();
        var rect = new Rect2D(StartMousePosition + offset / 2, MathF.Abs(offset.X), MathF.Abs(offset.Y));
        Scene.GetLine(SELECTION_LINE).Points = rect.Points;
        foreach (var (record, corners) in _candidates)
            if (corners.All(rect.Contains) != selection.IsSelected(record) && Records.Contains(record))
                selection.AddSelection(record);
    }

    Vector2 DraggedPosition(ObjectData record) => GridController.SnapToGrid(record.GetPosition()) + GetMouseOffset();

    bool CanMove(ObjectData record) =>
        !BlockContext.FigureGeneratorMode || record != BlockContext.SelectedFigureGenerator;

    void PreviewMove()
    {
        // A hand that trembles during a Control-click must not replace the selection.
        if (!selection.IsSelected(_pressed!) && !IsMovedMouse(ClickDistance))
            return;
        SelectPressed();
        foreach (var record in selection.Where(CanMove))
            ViewManager.PreviewPosition(record, DraggedPosition(record));
    }

    void MoveSelection() =>
        UndoManager.Batch(() =>
        {
            foreach (var record in selection.Where(CanMove))
                AddAction(new MoveObjectDataModelUndo(record, DraggedPosition(record)));
        });

    void PreviewTurn()
    {
        SelectPressed();
        if (selection is not [var record] || record.GetRotation() is not { } rotation)
            return;
        var pivot = record.GetPosition();
        var (from, to) = (StartMousePosition - pivot, GetMousePosition(withSnap: false) - pivot);
        var turn = RoundAngle(
            float.RadiansToDegrees(MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to)))
        );
        ViewManager.FindView<GraphObjectView>(record.ID)?.Object.Angle += turn - _turn;
        _turn = turn;
        Scene.RotationGizmo.Show(pivot, rotation, turn);
    }

    void TurnSelection()
    {
        if (selection is [var record, ..] && record.GetRotation() is { } rotation)
            AddAction(new RotationObjectDataUndo(record, (RoundAngle(rotation + _turn) % 360 + 360) % 360));
    }

    static float RoundAngle(float degrees) => MathF.Round(degrees / AngleStep) * AngleStep;
}
