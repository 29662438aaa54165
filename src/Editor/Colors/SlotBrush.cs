namespace Editor.Colors;

/// <summary>Chooses whether slots are painted without their blocks.</summary>
interface IColorSlotPaintModeProvider
{
    bool SlotOnly { get; }
}

/// <summary>
/// Paints the slots of containers, figure generators, towers and pictures with the chosen color, shape and block
/// mechanic. Each call records at most one step.
/// </summary>
sealed class SlotBrush(LevelModelEditor editor, IUndoManager history, PaintBlockContext context)
{
    [Inject]
    readonly IColorSlotPaintModeProvider _paintMode = null!;

    int _lastSlotId;

    LevelRecords Records => editor.Records;

    public void BeginStroke() => _lastSlotId = -1;

    /// <summary>Returns whether the stroke has come to another slot than the one it painted last.</summary>
    public bool Enter(ObjectData slot)
    {
        if (slot.ID == _lastSlotId)
            return false;
        _lastSlotId = slot.ID;
        return true;
    }

    /// <summary>Changes what a slot requires, together with its block unless only slots are being painted.</summary>
    public void PaintSlot(ColorSlotData slot, bool slotOnly = false)
    {
        if (slot is ContainerSlotData cell && Records.Has<PhantomBoxData>(cell.OwnerID))
            return;
        history.AddAction(
            slotOnly || _paintMode.SlotOnly
                ? new ChangeSlotColorUndo(slot, context.Key)
                : new ChangeSlotAndBlockColorUndo(slot, context.Key)
        );
    }

    /// <summary>Applies the chosen block mechanic to a slot, or without one paints its block.</summary>
    /// <param name="erases">Whether the right button is held. Springs and plague figures ignore it.</param>
    public void PaintBlock(ObjectData slot, bool erases)
    {
        var block = Records.BlockOn(slot.ID);
        var command = context.Mechanic switch
        {
            LevelObjectType.BlockSpring => block == null ? null : new ToggleBlockSpringUndo(block),
            LevelObjectType.PlagueFigure => TakesPlague(slot, block)
                ? new ToggleFeatureUndo<PlagueFigureData>(slot, new())
                : null,
            LevelObjectType.ContainerPairKey => PaintKey(slot, ContainerPairBlockerSkin.KeyLock, 0, erases),
            LevelObjectType.ContainerPairScissor => PaintKey(
                slot,
                ContainerPairBlockerSkin.CutRope,
                context.Color,
                erases
            ),
            _ when erases => new RemoveBlockFeatureUndo(slot),
            LevelObjectType.MysteryBlock
            or LevelObjectType.BoxBlock
            or LevelObjectType.BombColor
            or LevelObjectType.BlockHidden => ToggleCover(block, context.Mechanic),
            _ when block == null => new AddBlockColorUndo(slot, context.Key),
            _ => new UpdateMechanicColorUndo(block, context.Key),
        };
        if (command != null)
            history.AddAction(command);
    }

    /// <summary>Paints a cell of a tower or a picture: a bare one stays bare, and erasing removes the cell itself.</summary>
    public void PaintCell(ObjectData slot, bool erases)
    {
        var block = Records.BlockOn(slot.ID);
        var removesCell = context.Mechanic switch
        {
            LevelObjectType.PlagueFigure => false,
            LevelObjectType.ContainerPairKey or LevelObjectType.ContainerPairScissor => block
                is not (null or BombColorData or BlockBoxData)
                && !Records.Has<ContainerPairKeyData>(slot.ID),
            _ => true,
        };
        if (erases && removesCell)
            history.AddAction(new RemoveObjectUndo(slot));
        else if (block != null)
            PaintBlock(slot, erases);
    }

    EditCommand? ToggleCover(FeatureOwnerData? block, LevelObjectType type) =>
        (block, type) switch
        {
            (null, _) => null,
            (_, LevelObjectType.BoxBlock or LevelObjectType.BombColor)
                when Records.Has<ContainerPairKeyData>(block.OwnerID) => null,
            (BlockHiddenData hidden, LevelObjectType.MysteryBlock or LevelObjectType.BoxBlock) =>
                new PackHiddenToColorKeeperUndo(hidden, type),
            (_, LevelObjectType.BlockHidden) when block.IsColorKeeper() => new ChangeHiddenColorKeeperUndo(block),
            (BlockColorData plain, _) => new CreateColorKeeperUndo(plain, type),
            _ when block.IsColorKeeper() => new RemoveColorKeeperUndo(block),
            _ => new RemoveColorFeatureUndo(block, context.Color),
        };

    EditCommand? PaintKey(ObjectData slot, ContainerPairBlockerSkin skin, int color, bool erases) =>
        !TakesKey(slot, skin, color) ? null
        : !erases ? new AddKeyPairBlockerUndo(slot, skin, color)
        : Records.FeatureOf<ContainerPairKeyData>(slot.ID) is { } key ? new RemoveObjectUndo(key)
        : new RemoveBlockFeatureUndo(slot);

    /// <summary>A key must not lie behind the lock that it opens.</summary>
    bool TakesKey(ObjectData slot, ContainerPairBlockerSkin skin, int color)
    {
        if (Records.BlockOn(slot.ID) is null or BombColorData or BlockBoxData)
            return false;
        var blocker = slot is ContainerSlotData cell ? Records.FeatureOf<ContainerPairBlockerData>(cell.OwnerID) : null;
        return blocker?.Skin != skin || skin == ContainerPairBlockerSkin.CutRope && !blocker.Colors.Contains(color);
    }

    bool TakesPlague(ObjectData slot, FeatureOwnerData? block) =>
        block is not (null or BlockBoxData) && slot is not FigGeneratorSlotData && !IsTaped(slot);

    bool IsTaped(ObjectData slot) =>
        slot is ContainerSlotData cell
        && Records.FeatureOf<HalfLockerContainerData>(cell.OwnerID) is { } locker
        && editor.GetSlotsBetween(locker.LeftSlotID, locker.RightSlotID).Contains(slot.ID);
}
