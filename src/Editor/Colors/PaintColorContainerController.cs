namespace Editor.Colors;

/// <summary>Paints slots and blocks by dragging, and puts the chosen mechanic on a pressed container.</summary>
sealed class PaintColorContainerController(SlotBrush brush, ContainerMechanicBrush mechanics) : PaintPointerController
{
    /// <summary>The distance between the points of a stroke, in slots, at which none is missed.</summary>
    const float StrokeStep = 0.4f;

    BrushEditMode _mode;
    Vector2 _lastPointer;
    bool _isPainting,
        _erases;

    public override void SetMode(BrushEditMode mode)
    {
        IsActive = mode is BrushEditMode.ColorContainer or BrushEditMode.ColorBlock;
        _mode = mode;
        mechanics.ClearChoice();
    }

    public override bool MouseDown(MouseButton button)
    {
        brush.BeginStroke();
        _lastPointer = InputController.Pointer;
        _erases = button == MouseButton.Right;
        if (_mode == BrushEditMode.ColorBlock)
        {
            _isPainting = true;
            return _erases;
        }

        // A right press opens the menu here, and the way to its rows must not paint.
        var hasMechanic = BlockContext.Mechanic != PaintBlockContext.NoMechanic;
        _isPainting = !hasMechanic && !_erases;
        return hasMechanic && PickSlot(_lastPointer) is ContainerSlotData slot && mechanics.Press(slot, _erases);
    }

    public override void MouseMove()
    {
        if (!_isPainting)
            return;

        // A fast stroke crosses several slots in one frame. They are found before painting changes the views.
        var (from, to) = (_lastPointer, InputController.Pointer);
        var length = Vector2.Distance(ViewManager.ToLevel(from), ViewManager.ToLevel(to));
        var steps = 1 + (int)(length / (StrokeStep * ContainerModel.SLOT_SIZE));
        var slots = Enumerable
            .Range(0, steps + 1)
            .Select(i => PickSlot(Vector2.Lerp(from, to, (float)i / steps)))
            .ToList();
        foreach (var slot in slots.OfType<ObjectData>().Where(brush.Enter))
            if (_mode == BrushEditMode.ColorBlock)
                brush.PaintBlock(slot, _erases);
            else if (slot is ColorSlotData colored)
                brush.PaintSlot(colored, slotOnly: InputController.CtrlPressed);
        _lastPointer = to;
    }

    public override void MouseUp(Vector2 uiPosition) => _isPainting = false;

    ObjectData? PickSlot(Vector2 pointer) =>
        ViewManager.RecordAt(pointer) switch
        {
            ContainerSlotData slot
                when !BlockContext.GeneratorMode || Records.OwnerOf(slot) is ContainerData { Generator: true } => slot,
            FigGeneratorSlotData slot => slot,
            PictureSlotData slot => slot,
            _ => null,
        };
}
