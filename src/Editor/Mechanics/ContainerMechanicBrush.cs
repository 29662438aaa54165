namespace Editor.Mechanics;

/// <summary>Puts the chosen mechanic on a container or takes it off, unless another one there rules it out.</summary>
sealed class ContainerMechanicBrush
{
    readonly LevelModelEditor _editor;
    readonly IUndoManager _history;
    readonly PaintBlockContext _context;
    readonly LevelEditorView _scene;

    public ContainerMechanicBrush(
        LevelModelEditor editor,
        IUndoManager history,
        PaintBlockContext context,
        EditorViewManager views
    )
    {
        _editor = editor;
        _history = history;
        _context = context;
        _scene = views.EditorView;
        context.MechanicChanged += ClearChoice;
    }

    LevelRecords Records => _editor.Records;

    /// <summary>Forgets the first of two presses.</summary>
    public void ClearChoice() => _scene.Choice = null;

    /// <returns>Whether the press was used.</returns>
    public bool Press(ContainerSlotData slot, bool isSecondary)
    {
        var (container, mechanic) = ((ContainerData)Records.OwnerOf(slot)!, _context.Mechanic);
        if (IsRefused(mechanic, container, slot))
            return false;
        if (isSecondary)
            return RemoveTie(mechanic, container);
        if (mechanic == LevelObjectType.MysteryBlock)
            _editor.Change(container, () => container.Mystery = !container.Mystery);
        else if (CreateCommand(mechanic, container, slot) is { } command)
            _history.AddAction(command);
        return true;
    }

    bool IsRefused(LevelObjectType mechanic, ContainerData container, ContainerSlotData slot)
    {
        var features = Records.OwnedBy(container.ID);
        return mechanic switch
        {
            LevelObjectType.MysteryBlock => features.Any(static f => f is PhantomBoxData),
            LevelObjectType.ContainerBlock => features.Any(static f =>
                f is HalfLockerContainerData or ContainerPairBlockerData or SlidingDoorData
            ),
            LevelObjectType.PhantomContainer => !features.Any(static f => f is PhantomBoxData)
                && (
                    container.Mystery
                    || features.Any(static f =>
                        f
                            is ContainerRopeData
                                or HalfLockerContainerData
                                or FlippingContainerData
                                or LinkedLidBlockerData
                                or SlidingDoorData
                    )
                ),
            LevelObjectType.ContainerPairLockBlocker when features.Any(HoldsKey) => true,
            LevelObjectType.ContainerPairLockBlocker or LevelObjectType.ContainerPairRopeBlocker => features.Any(
                static f =>
                    f is ContainerBlockerData or HalfLockerContainerData or LinkedLidBlockerData or SlidingDoorData
            ),
            LevelObjectType.HalfLockerContainer => Records.Has<PlagueFigureData>(slot.ID)
                || features.Any(static f => f is ContainerBlockerData or ContainerPairBlockerData),
            LevelObjectType.FlippingContainer => container.Generator || features.Any(static f => f is PhantomBoxData),
            LevelObjectType.LinkedLidConnection => container.Generator,
            LevelObjectType.LinkedLidBlocker => container.Generator
                || features.Any(static f => f is PhantomBoxData or ContainerPairBlockerData or SlidingDoorData),
            LevelObjectType.SlidingDoor => features.Any(static f =>
                f is PhantomBoxData or ContainerPairBlockerData or ContainerBlockerData or LinkedLidBlockerData
            ),
            _ => true,
        };

        bool HoldsKey(ILevelRecord owned) =>
            Records.FeatureOf<ContainerPairKeyData>(owned.ID)?.Skin == ContainerPairBlockerSkin.KeyLock;
    }

    EditCommand? CreateCommand(LevelObjectType mechanic, ContainerData container, ContainerSlotData slot) =>
        mechanic switch
        {
            LevelObjectType.ContainerBlock => new CycleContainerBlockerUndo(container),
            LevelObjectType.PhantomContainer => new ToggleFeatureUndo<PhantomBoxData>(container, new()),
            LevelObjectType.ContainerPairRopeBlocker => new ToggleFeatureUndo<ContainerPairBlockerData>(
                container,
                new() { Skin = ContainerPairBlockerSkin.CutRope }
            ),
            LevelObjectType.ContainerPairLockBlocker => new ToggleFeatureUndo<ContainerPairBlockerData>(
                container,
                new() { Skin = ContainerPairBlockerSkin.KeyLock }
            ),
            LevelObjectType.LinkedLidBlocker => new ToggleFeatureUndo<LinkedLidBlockerData>(container, new()),
            LevelObjectType.SlidingDoor => new ToggleFeatureUndo<SlidingDoorData>(container, new() { Buttons = 1 }),
            LevelObjectType.HalfLockerContainer => PressCorner(slot),
            LevelObjectType.FlippingContainer => PressSide(container),
            _ => PressLidOrConnection(container),
        };

    bool RemoveTie(LevelObjectType mechanic, ContainerData container)
    {
        ClearChoice();
        FeatureData? tie = mechanic switch
        {
            LevelObjectType.HalfLockerContainer => Records.FeatureOf<HalfLockerContainerData>(container.ID),
            LevelObjectType.FlippingContainer => Records.FeatureOf<FlippingContainerData>(container.ID),
            LevelObjectType.LinkedLidConnection => Records.FeatureOf<LinkedLidConnectionData>(container.ID),
            _ => null,
        };
        if (tie != null)
            _history.AddAction(new RemoveObjectUndo(tie));
        return tie != null;
    }

    HalfLockerCreateUndo? PressCorner(ContainerSlotData slot)
    {
        var canChoose =
            !Records.Has<HalfLockerContainerData>(slot.OwnerID) && !Records.Has<PhantomBoxData>(slot.OwnerID);
        return
            _scene.Choose(canChoose ? slot : null) is { } first
            && first.OwnerID == slot.OwnerID
            && !_editor.GetSlotsBetween(first.ID, slot.ID).Exists(Records.Has<PlagueFigureData>)
            ? new(first, slot)
            : null;
    }

    FlippingContainerCreateUndo? PressSide(ContainerData container) =>
        _scene.Choose(IsSingle(container) ? container : null) is { } first
        && IsSingle(first)
        && SizeOf(first) == SizeOf(container)
            ? new(first, container)
            : null;

    BindLinkedLidConnectionUndo? PressLidOrConnection(ContainerData container) =>
        _scene.Choose(container) is { } first && Records.FeatureOf<LinkedLidBlockerData>(first.ID) is { } lid
            ? new(lid, container)
            : null;

    bool IsSingle(ContainerData container) => !Records.Has<FlippingContainerData>(container.ID);

    static Vector2Int SizeOf(ContainerData container) => new(Math.Abs(container.Size.X), Math.Abs(container.Size.Y));
}
