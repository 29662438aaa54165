namespace Editor.Colors;

/// <summary>Paints slots and blocks by dragging, and puts the chosen mechanic on a pressed container.</summary>
sealed class PaintColorContainerController(SlotBrush brush, ContainerMechanicBrush mechanics) : PaintPointerController
{
    BrushEditMode _mode;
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
        _erases = button == MouseButton.Right;
        if (_mode == BrushEditMode.ColorBlock)
        {
            _isPainting = true;
            return _erases;
        }

        // A right press opens the menu here, and the way to its rows must not paint.
        var hasMechanic = BlockContext.Mechanic != PaintBlockContext.NoMechanic;
        _isPainting = !hasMechanic && !_erases;
        return hasMechanic && PickSlot() is ContainerSlotData slot && mechanics.Press(slot, _erases);
    }

    public override void MouseMove()
    {
        if (!_isPainting || PickSlot() is not { } slot || !brush.Enter(slot))
            return;
        if (_mode == BrushEditMode.ColorBlock)
            brush.PaintBlock(slot, _erases);
        else if (slot is ColorSlotData colored)
            brush.PaintSlot(colored, slotOnly: InputController.CtrlPressed);
    }

    public override void MouseUp(Vector2 uiPosition) => _isPainting = false;

    ObjectData? PickSlot() =>
        Pick() switch
        {
            ContainerSlotData slot
                when !BlockContext.GeneratorMode || Records.OwnerOf(slot) is ContainerData { Generator: true } => slot,
            FigGeneratorSlotData slot => slot,
            PictureSlotData slot => slot,
            _ => null,
        };
}
