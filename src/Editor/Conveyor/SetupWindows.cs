/*
 * Provides the windows that set up the conveyor: a settings form, a helper for linking portals and
 * a paintable list of slots. The form copies the level's values in when it opens and records one
 * command on Apply. The portal widget borrows the brush mode from PaintManager and gives it back
 * on closing. The slot list turns pointer positions into row indices and writes the features
 * straight to the level, without the undo history.
 */
namespace Editor.Conveyor;

/// <summary>Edits the conveyor's direction, speed and slots, and the number of visible layers.</summary>
sealed class SetupConveyorWindow : ModalWindow
{
    /// <summary>
    /// Speeds below this are replaced by 1, not raised to this limit: 0.005 becomes 1, while 0.01
    /// is kept. The field's range starts at 0, so such values do reach Apply.
    /// </summary>
    const float MinSpeed = 0.01f;

    readonly LevelModelEditor _editor;
    readonly ToolToggle _reverseToggle;
    readonly NumberField<float> _conveyorSpeed;
    readonly NumberField<int> _visibleLayers,
        _slotsField;

    public SetupConveyorWindow(ToolRoot root, LevelModelEditor editor, IUndoManager history, EventDispatcher dispatcher)
        : base(root, 300)
    {
        _editor = editor;
        SetTitle("Level Settings");
        _reverseToggle = Body.AddToggle("Reverse Direction", false);
        _conveyorSpeed = Body.AddNumber("Conveyor Speed", 2f);
        _conveyorSpeed.Range = (0, LevelCheck.MaxConveyorSpeed);
        Body.AddSeparator();
        _visibleLayers = Body.AddNumber("Visible Layers", 0);
        _slotsField = Body.AddNumber("Amount Slots", 16);
        _slotsField.Range = (0, LevelCheck.MaxSlots);
        Footer.AddButton("Apply", Apply, ButtonStyle.Primary);

        void Apply()
        {
            var speed = _conveyorSpeed.Value < MinSpeed ? 1 : _conveyorSpeed.Value;
            history.AddAction(
                new ChangeConveyorSettingUndo(speed, _reverseToggle.Value, _visibleLayers.Value, _slotsField.Value)
            );
            dispatcher.Dispatch(new LevelEditorSettingsEvent(LevelEditorSettingsEvent.CONVEYOR_UPDATED));
            Hide();
        }
    }

    /// <summary>
    /// Reloads the fields at each opening, which replaces the constructor's defaults and drops
    /// values that were typed earlier but not applied.
    /// </summary>
    protected override void BeforeShow()
    {
        var level = _editor.LevelData;
        _reverseToggle.Value = level.ReverseDirection;
        _conveyorSpeed.Value = level.ConveyorSpeed;
        _visibleLayers.Value = level.VisibleLayers;
        _slotsField.Value = level.AmountSlots;
    }
}

/// <summary>Keeps the portal tool chosen while it is open. Any change of the mode closes it.</summary>
sealed class SetupConveyorPortalsWidget : WidgetWindow
{
    readonly PaintManager _paint;
    BrushEditMode _previousBrushEditMode;

    public SetupConveyorPortalsWidget(ToolRoot root, PaintManager paint)
        : base(root)
    {
        _paint = paint;
        SetTitle("Setup Conveyor Portals");
        Body.AddLabel("Select Conveyor Portals To Link");
    }

    protected override void BeforeShow()
    {
        _previousBrushEditMode = _paint.BrushEditMode;
        _paint.ChangeBrushMode(BrushEditMode.ConveyorPortal);
        // Subscribed after the switch to the portal mode, since the widget's own change of mode
        // would otherwise close it at once.
        _paint.OnBrushModeChanged += Hide;
    }

    protected override void BeforeHide()
    {
        // Unsubscribed before the old mode is restored, because that is a change of mode too and
        // would call Hide again in the middle of hiding.
        _paint.OnBrushModeChanged -= Hide;
        _paint.ChangeBrushMode(_previousBrushEditMode);
    }
}

/// <summary>Lists the conveyor's slots, whose rows are painted with colors and buttons. Its edits are not recorded.</summary>
sealed class SetupConveyorSlotsWindow : WidgetWindow
{
    /// <summary>
    /// Room for 16 rows. A longer list scrolls.
    /// </summary>
    const float ListHeight = 16 * ToolArt.RowHeight;

    readonly LevelModelEditor _editor;
    readonly LevelEditorConvSlotFeatures _features;
    readonly PaintBlockContext _context;
    readonly RecyclingList<SlotListItem> _list;

    /// <summary>The button that is painting, or <c>null</c>.</summary>
    MouseButton? _button;
    /// <summary>
    /// The row painted last in the current gesture, or -1 before the first.
    /// </summary>
    int _paintedIndex;

    public SetupConveyorSlotsWindow(
        ToolRoot root,
        LevelModelEditor editor,
        LevelEditorConvSlotFeatures features,
        PaintBlockContext context,
        ColorPaletteManager palette
    )
        : base(root, 230)
    {
        _editor = editor;
        _features = features;
        _context = context;
        SetTitle("Setup Conveyor Slots");
        Body.Add(
            ToolText.Quiet(
                "Choose a color with tool 3, or the slot button with tool 1, and paint the rows. The right button erases."
            )
        );
        _list = new(
            ToolArt.RowHeight,
            () => new(OnRowPointer),
            (row, i) => row.BindData(i, features.GetFeaturesByOwner(i), palette),
            ToolArt.ScrollBarScale
        )
        {
            // Must stay 0, because OnRowPointer divides by the row height alone. With rows 20 high
            // and a gap of 2, row 10 would start at 220 and be taken for row 11.
            Gap = 0,
            Place = Place.Top(ListHeight),
        };
        Body.Add(_list);
        editor.OnLevelChanged += CreateSlotsList;
    }

    protected override void BeforeShow() => CreateSlotsList();

    /// <summary>
    /// The clamp guards against a slot count in the level that is out of range: -3 gives an empty
    /// list.
    /// </summary>
    void CreateSlotsList() => _list.Count = Math.Clamp(_editor.LevelData.AmountSlots, 0, LevelCheck.MaxSlots);

    /// <summary>The pressed row gets the whole gesture, wherever the pointer goes.</summary>
    void OnRowPointer(PointerEvent e)
    {
        if (e.Kind == PointerKind.Down)
        {
            _button = e.Button;
            _paintedIndex = -1;
        }
        else if (e.Kind is PointerKind.Up or PointerKind.Cancel)
            _button = null;
        // Outside the list nothing is painted, but the button is kept, so painting goes on when
        // the pointer comes back.
        if (_button == null || !_list.Covers(e.At))
            return;
        // Y grows upwards, so the distance is measured down from the top edge, and the scrolled
        // part is added. With rows 20 high, a pointer 50 below the top and an offset of 30, the
        // index is 80 / 20 = 4.
        var index = (int)((_list.ViewBox.Max.Y - e.At.Y + _list.Scroll.Offset) / ToolArt.RowHeight);
        if (index == _paintedIndex || index >= _list.Count)
            return;
        _paintedIndex = index;
        // An erasing press makes Paint return null, so the color is set just for a left press, on
        // a new feature or on the one already there.
        if (_context.Mechanic == LevelObjectType.ConveyorSlotButton)
            Paint(index, new ConveyorSlotButtonData());
        else if (Paint(index, new ConveyorColorSlotData { Shape = BlockShape.Count }) is { } slot)
            _editor.Change(slot, () => slot.Color = _context.Color);
    }

    /// <summary>Gives a slot a feature unless it has one of that kind, or erases it. Returns the one that is there.</summary>
    T? Paint<T>(int index, T feature)
        where T : FeatureOwnerData
    {
        var present = _features.GetFeaturesByOwner(index).OfType<T>().FirstOrDefault();
        // Any button but the left erases, and it removes one kind of feature: while the slot
        // button is chosen, a slot's color stays.
        if (_button != MouseButton.Left)
        {
            if (present != null)
                _features.RemoveFeature(present.ID);
            return null;
        }
        if (present != null)
            return present;
        // The ID is taken after the early returns, so a feature that is not added uses none up.
        // The owner is the slot's index, by which GetFeaturesByOwner finds the feature again.
        feature.ID = _editor.GetNextInstanceId();
        feature.OwnerID = index;
        _features.AddSlotFeature(feature);
        return feature;
    }

    sealed class SlotListItem : ToolButton
    {
        readonly Action<PointerEvent> _pointer;
        readonly Picture _colorMark,
            _buttonMark;

        public SlotListItem(Action<PointerEvent> pointer)
            : base("0", style: ButtonStyle.Flat)
        {
            _pointer = pointer;
            Content.Pack = Align.Start;
            Caption.Place = Place.Center(36);
            _colorMark = Content.AddImage(Icons.Cube, 20);
            _buttonMark = Content.AddImage(MechanicIcons.Of(LevelObjectType.ConveyorSlotButton), 20);
        }

        public override bool TakesDrag => true;

        /// <summary>
        /// Rows are reused for other slots, so both marks must be set on each call, also when the
        /// slot has no such feature. Otherwise a row would keep the marks of the slot it showed
        /// before.
        /// </summary>
        public void BindData(int index, List<FeatureOwnerData> features, ColorPaletteManager palette)
        {
            Text = $"{index}";
            var colored = features.OfType<ConveyorColorSlotData>().FirstOrDefault();
            _colorMark.Sprite = EditorMarks.Block(palette.GetBlockColorPalette(colored?.Color ?? -1));
            _colorMark.Alpha = colored == null ? 0 : 1;
            _buttonMark.SetVisible(features.Exists(static feature => feature is ConveyorSlotButtonData));
        }

        public override bool AcceptsButton(MouseButton button) => true;

        /// <summary>
        /// Forwards events from outside the row too, because the window works out the painted row
        /// from the position, and that may not be the pressed one.
        /// </summary>
        public override void OnPointer(in PointerEvent e, bool inside) => _pointer(e);
    }
}
