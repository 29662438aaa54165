namespace Editor.Generators;

/// <summary>Starts and ends generator mode, in which it places, moves and deletes the generator's containers.</summary>
sealed class PaintGeneratorContainerController(PaintManager paint, EventDispatcher dispatcher) : PaintDragController
{
    public override bool MouseDown(MouseButton button)
    {
        var picked = Pick();
        if (picked == null && button == MouseButton.Left)
            AddAction(ChangeQueue(AddContainer));
        if (
            picked is not ContainerSlotData slot
            || Records.OwnerOf(slot) is not ContainerData { Generator: true } container
        )
            return false;
        if (button == MouseButton.Right)
            AddAction(ChangeQueue((edit, _) => edit.Delete(container)));
        else
            BeginDrag(container, position => ChangeQueue((edit, _) => edit.SetPosition(container, position)));
        return button == MouseButton.Right;
    }

    protected override bool WorksIn(BrushEditMode mode) =>
        mode == BrushEditMode.Container && BlockContext.GeneratorMode;

    void AddContainer(LevelEdit edit, GeneratorData generator)
    {
        var container = new ContainerData
        {
            Position = new(GetMousePosition(withSnap: true).Rounded(), 0),
            Size = BlockContext.BoxSize,
            Generator = true,
        };
        edit.AddContainer(container, BlockContext.Key, BlockContext.BoxEmpty);
        edit.SetList(generator, generator.Containers, generator.Containers.Append(container.ID));
    }

    /// <summary>Creates a command that makes a change and then sorts the queue.</summary>
    Edit ChangeQueue(Action<LevelEdit, GeneratorData> change) =>
        new(edit =>
        {
            change(edit, BlockContext.SelectedGenerator!);
            edit.SortContainers(BlockContext.SelectedGenerator!);
        });

    [EventHandler(EditorLevelLayersEvent.GENERATOR_MODE)]
    void ActivateGeneratorModeHandler()
    {
        if (BlockContext.GeneratorMode || BlockContext.SelectedGenerator is not { } generator)
            return;
        AddAction(new Edit(edit => edit.SortContainers(generator)));
        SetGeneratorMode(true);
    }

    [EventHandler(EditorLevelLayersEvent.GENERATOR_MODE_OFF)]
    void DeactivateGeneratorModeHandler()
    {
        if (!BlockContext.GeneratorMode)
            return;
        SetGeneratorMode(false);
        BlockContext.SelectedGenerator = null;
    }

    void SetGeneratorMode(bool isOn)
    {
        BlockContext.GeneratorMode = isOn;
        paint.ChangeBrushMode(BrushEditMode.Container);
        UndoManager.Reset();
        ViewManager.UpdateAllViews();
        dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.UPDATED));
    }
}

/// <summary>Lays all slots of a figure generator out above the level, so that its reserve can be painted.</summary>
sealed class FigureGeneratorUnfolder(PaintBlockContext context, EditorViewManager views, CameraController camera)
{
    const float ScrollSeconds = 0.3f;

    /// <summary>Where the camera was before it moved to the laid out slots, or <c>null</c>.</summary>
    Vector2? _from;

    [EventHandler(EditorLevelLayersEvent.FIG_GEN_MODE)]
    void FigureGeneratorUnfoldHandler(EditorLevelLayersEvent e)
    {
        var generator = (FigureGeneratorData)e.Record!;
        Unfold(generator);
        var top = views.EditorView.GetGameZoneTopPosition();
        if (camera.IsInCamera(new Vector3(top.X, top.Y + 2 * generator.Size.Y * ContainerModel.SLOT_SIZE, 0)))
            return;
        _from ??= camera.TargetWorldPosition;
        ScrollTo(top);
    }

    [EventHandler(EditorLevelLayersEvent.FIG_GEN_MODE_OFF)]
    void FigureGeneratorFoldHandler()
    {
        Unfold(null);
        if (_from is { } position)
            ScrollTo(position);
        _from = null;
    }

    void ScrollTo(Vector2 position) =>
        camera.PlayAnimationAsync(new() { WorldPosition = position, Duration = ScrollSeconds }).Forget();

    void Unfold(FigureGeneratorData? generator)
    {
        context.FigureGeneratorMode = generator != null;
        context.SelectedFigureGenerator = generator;
        views.UpdateAllViews();
    }
}
