/*
 * Turns pointer presses into edits of the conveyor's segments, portals, lever and painter, with
 * one controller for each. MouseDown decides whether a press concerns the controller, and the
 * edits are recorded through AddAction. Segments and the lever give BeginDrag one callback for a
 * drag and one for a click, whereas adding or removing a segment waits in _clicked until MouseUp.
 * The portal controller carries its first segment from press to press in Scene.Choice.
 */
namespace Editor.Conveyor;

/// <summary>Places, lengthens, drags, reshapes and removes segments while no mechanic is chosen.</summary>
sealed class PaintConveyorSegmentController : PaintDragController
{
    /// <summary>How far the pointer may drift in a click that adds or removes a segment.</summary>
    const float DriftDistance = 0.1f;

    Action? _clicked;

    public override bool MouseDown(MouseButton button)
    {
        // Cleared before the mechanic is tested, so that the release after a refused press cannot
        // run the command of an earlier click.
        _clicked = null;
        if (BlockContext.Mechanic != PaintBlockContext.NoMechanic)
            return false;
        SaveStartMousePosition();
        var picked = new SelectConveyorModel(ModelEditor, ViewManager);
        picked.DoSelection(InputController.Pointer);
        var (isLeft, isRight) = (button == MouseButton.Left, button == MouseButton.Right);
        if (picked.Segment is { } segment)
        {
            if (isLeft)
                DragChain(segment, picked.Chain);
            else if (isRight)
                OnClick(new RemoveObjectUndo(InputController.CtrlPressed ? picked.Chain : [segment]));
        }
        else if (picked.Link is { } link)
        {
            // Ctrl with the left button does nothing on a link. The press does not fall through to
            // the last branch, so no loose segment is added there either.
            if (isLeft && !InputController.CtrlPressed)
                OnClick(new CreateConveyorSegmentFromPivotUndo(link));
        }
        else if (isLeft && Pick() == null)
            OnClick(new CreateConveyorSegmentUndo(GetMousePosition(withSnap: false)));
        return isRight && picked.SelectType != ConveyorSelectType.None;
    }

    public override void MouseUp(Vector2 uiPosition)
    {
        base.MouseUp(uiPosition);
        if (!IsMovedMouse(DriftDistance))
            _clicked?.Invoke();
    }

    protected override bool WorksIn(BrushEditMode mode) =>
        mode == BrushEditMode.Conveyor && !ModelEditor.IsGeneratorMode;

    /// <summary>Records a command at the release, unless undo has changed what was pressed.</summary>
    void OnClick(EditCommand command)
    {
        // The command holds the segments or the link found at the press. If that was at revision 7
        // and the level is at 8 by the release, they may be out of date, so the click is dropped.
        var revision = ModelEditor.Revision;
        _clicked = () =>
        {
            if (ModelEditor.Revision == revision)
                AddAction(command);
        };
    }

    /// <summary>
    /// A drag records one move of the whole chain. For a click, Ctrl has opposite meanings: a
    /// connected segment changes its type, or turns with Ctrl, while an unconnected one turns, or
    /// changes its type with Ctrl.
    /// </summary>
    void DragChain(ConveyorSegmentData segment, List<ConveyorSegmentData> chain) =>
        BeginDrag(
            [.. chain.Select(static link => (link, link.Position))],
            offset => AddAction(new MoveConveyorSegmentUndo(chain, offset)),
            () =>
                AddAction(
                    ModelEditor.ConveyorConfig.ToEditorModel(segment).HasConnection
                        ? new ChangeConnectedConvSegmentUndo(segment, rotates: InputController.CtrlPressed)
                        : new ChangeConveyorSegmentUndo(segment, changesType: InputController.CtrlPressed)
                )
        );
}

/// <summary>Links the entrance of a portal to an exit, or the other way round.</summary>
sealed class PaintConveyorPortalController : PaintPointerController
{
    LevelEditorView Scene => ViewManager.EditorView;

    public override void SetMode(BrushEditMode mode)
    {
        IsActive = mode == BrushEditMode.ConveyorPortal;
        Scene.Choice = null;
    }

    public override bool MouseDown(MouseButton button)
    {
        if (button == MouseButton.Right)
        {
            Scene.Choice = null;
            return true;
        }
        if (
            Pick() is not ConveyorSegmentData { Type: SegmentType.Portal or SegmentType.PortalFlip } segment
            || Scene.Choose(segment) is not { } first
        )
            return false;
        // A link needs one Portal and one PortalFlip. If both segments have the same type, the one
        // pressed last becomes the choice instead.
        if (first.Type is SegmentType.Portal or SegmentType.PortalFlip && first.Type != segment.Type)
            AddAction(new ConveyorCreatePortalLinkUndo(first, segment));
        else
            Scene.Choice = segment;
        return false;
    }
}

/// <summary>Switches, turns, drags and removes the lever, in every mode.</summary>
sealed class PaintConveyorReverseController : PaintDragController
{
    public override bool MouseDown(MouseButton button)
    {
        if (Pick() is not ConveyorReverseData lever)
            return false;
        // Removing and turning are recorded at the press. Moving and switching share the plain
        // left button, so they wait until a drag can be told from a click.
        if (button == MouseButton.Right)
            AddAction(new RemoveObjectUndo(lever));
        else if (InputController.CtrlPressed)
            AddAction(new RotateReverserUndo(lever));
        else
            BeginDrag(
                [(lever, lever.Position)],
                offset =>
                    AddAction(new Edit(edit => edit.Set(lever, l => l.Position, (lever.Position + offset).Rounded()))),
                () => AddAction(new Edit(edit => edit.Set(lever, l => l.InitState, !lever.InitState)))
            );
        return button == MouseButton.Right;
    }

    protected override bool WorksIn(BrushEditMode mode) => true;
}

/// <summary>Puts the level's painter on a segment, moves it to the other side, or removes it.</summary>
sealed class PaintConveyorFeaturesController : PaintPointerController
{
    public override void SetMode(BrushEditMode mode) =>
        IsActive = mode == BrushEditMode.Conveyor && !ModelEditor.IsGeneratorMode;

    public override bool MouseDown(MouseButton button)
    {
        if (
            BlockContext.Mechanic != LevelObjectType.ConveyorPainter
            || Pick() is not ConveyorSegmentData { IsStart: false } segment
        )
            return false;
        // A left press on the painter's own segment flips it, though the command leaves a
        // horizontal painter as it is. On another segment it adds a painter if the level has none,
        // which keeps the level to one.
        if (Records.FeatureOf<ConveyorPainterData>(segment.ID) is { } painter)
            AddAction(
                button == MouseButton.Right ? new RemoveObjectUndo(painter) : new ToggleConveyorPainterTypeUndo(painter)
            );
        else if (button != MouseButton.Right && ModelEditor.LevelData.ConveyorPainters.Count == 0)
            AddAction(new CreateConveyorPainterTypeUndo(segment));
        return true;
    }
}
