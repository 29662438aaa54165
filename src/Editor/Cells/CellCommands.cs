namespace Editor.Cells;

/// <summary>Adds a slot to a tower or a picture box, with a block unless none is given.</summary>
/// <param name="mechanic">Puts the block into a mystery or a box. Other mechanics are ignored.</param>
sealed class AddCellUndo(ObjectData slot, BlockKey? block, LevelObjectType mechanic = PaintBlockContext.NoMechanic)
    : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        edit.Add(slot);
        if (block is { } key)
            edit.AddCellBlock(slot, key, mechanic);
    }
}

/// <summary>Creates a tower or a picture box with one slot and a block in it.</summary>
/// <param name="firstSlot">Creates the slot, given its owner's id.</param>
abstract class CreateCellOwnerUndo(ObjectData owner, Func<int, ObjectData> firstSlot) : EditCommand
{
    protected override void Apply(LevelEdit edit) =>
        edit.AddCellBlock(edit.Add(firstSlot(edit.Add(owner).ID)), new(0, BlockShape.Box));
}

sealed class CreateTowerUndo(Vector2 position)
    : CreateCellOwnerUndo(new TowerData { Position = position }, static id => new TowerSlotData { OwnerId = id });

sealed class CreatePictureBoxUndo(Vector2 position)
    : CreateCellOwnerUndo(new PictureBoxData { Position = position }, static id => new PictureSlotData
    {
        OwnerId = id,
    });

static class CellEdits
{
    /// <inheritdoc cref="AddCellUndo"/>
    public static void AddCellBlock(
        this LevelEdit edit,
        ObjectData slot,
        BlockKey key,
        LevelObjectType mechanic = PaintBlockContext.NoMechanic
    )
    {
        var block = new BlockColorData
        {
            ID = edit.Level.GetNextInstanceId(),
            OwnerID = slot.ID,
            Color = key.Color,
            Shape = key.Shape,
        };
        edit.Add<FeatureData>(
            mechanic switch
            {
                LevelObjectType.MysteryBlock => new BlockMysteryData { OwnerID = slot.ID, Block = block },
                LevelObjectType.BoxBlock => new BlockBoxData { OwnerID = slot.ID, Block = block },
                _ => block,
            }
        );
    }
}
