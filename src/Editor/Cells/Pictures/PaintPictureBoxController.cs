namespace Editor.Cells;

/// <summary>Paints a picture's slots. With Control, or while the caps are shown, new slots get no block.</summary>
sealed class PaintPictureBoxController()
    : PaintCellsController<PictureBoxData, PictureSlotData>(BrushEditMode.PictureBoxMode, MouseButton.Middle),
        IMenuRows
{
    /// <summary>The picture that was last edited or pressed, or <c>null</c>.</summary>
    PictureBoxData? _current;

    public IEnumerable<MenuRow> Rows =>
        [
            new(MenuKind.Object, 380, "Create Picture Box", menu => AddAction(new CreatePictureBoxUndo(menu.Position)))
            {
                When = static menu => !IsOnPicture(menu),
                Style = ButtonStyle.Primary,
            },
            new(MenuKind.Object, 381, "Edit Picture Box", menu => Edit(menu.Only<PictureBoxData>()!))
            {
                When = IsOnPicture,
            },
            new(MenuKind.Object, 382, "Delete Picture Box", menu => AddAction(new RemoveObjectUndo(menu.Objects)))
            {
                When = IsOnPicture,
                Style = ButtonStyle.Danger,
            },
        ];

    protected override LevelEditorGridLayout Layout => ViewManager.EditorView.PictureBoxGridLayout;

    public override bool MouseDown(MouseButton button)
    {
        if (Owner == null && button != MouseButton.Right)
            _current = Pick() is PictureSlotData slot ? (PictureBoxData?)Records.OwnerOf(slot) : null;
        return base.MouseDown(button);
    }

    /// <summary>Empties the slots of the picture that was last edited or pressed, or else of the level's first one.</summary>
    public void ClearAllBlocks()
    {
        var box =
            _current != null && Records.Contains(_current)
                ? _current
                : ModelEditor.LevelData.PictureBoxes.FirstOrDefault();
        if (box != null)
            AddAction(new RemoveObjectUndo(Records.OwnedBy(box.ID).SelectMany(slot => Records.OwnedBy(slot.ID))));
    }

    public void ClearAllSlots() => AddAction(new RemoveObjectUndo(Slots));

    protected override void OnModeSet()
    {
        if (Owner == null)
            return;
        _current = Owner;
        Refresh();
        if (!BlockContext.GeneratorMode)
            Dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.PICTURE_BOX_MODE));
    }

    protected override void Refresh() => Layout.Position = Owner!.Position;

    protected override PictureSlotData? SlotAt(Vector2Int cell) => Slots.FirstOrDefault(slot => slot.Coord == cell);

    protected override AddCellUndo CreateCell(Vector2Int cell) =>
        new(
            new PictureSlotData
            {
                OwnerId = Owner!.ID,
                Coord = cell,
                Color = BlockContext.Color,
                Shape = BlockContext.Shape,
            },
            InputController.CtrlPressed || BlockContext.SlotOnly ? null : BlockContext.Key,
            BlockContext.Mechanic
        );

    static bool IsOnPicture(MenuContext menu) => menu.Target is PictureSlotData;
}

/// <summary>Fills a group of a picture's empty slots around the pressed one with blocks of the chosen kind.</summary>
sealed class PaintPictureBoxBlockFillController(PictureBoxBlockFillSettings settings, Random random)
    : PaintPointerController
{
    public override void SetMode(BrushEditMode mode) => IsActive = mode == BrushEditMode.PictureBoxBlockFillMode;

    public override bool MouseDown(MouseButton button)
    {
        if (button != MouseButton.Left || Pick() is not PictureSlotData pressed)
            return false;
        var key = BlockContext.Key;
        var max = settings.RandomFill ? (int)random.NextInt64(settings.Min, settings.Max + 1L) : settings.Max;
        var slots = PictureBoxBlockGroupPlanner.Plan(
            ModelEditor.FindModel<PictureSlotModel>(pressed.ID)!,
            key,
            settings.Min,
            max
        );
        AddAction(new Edit(edit => slots.ForEach(slot => edit.AddCellBlock(slot.Data, key))));
        return true;
    }
}
