namespace Editor.Document;

/// <summary>Creates a container whose slots all require one kind of block, and hold it unless it is empty.</summary>
sealed class CreateContainerUndo(Vector2 position, int layer, BlockKey key, Vector2Int size, bool isEmpty) : EditCommand
{
    protected override void Apply(LevelEdit edit) =>
        edit.AddContainer(new() { Position = new(position, -layer), Size = size }, key, isEmpty);
}

static class NewContainers
{
    public static void AddContainer(this LevelEdit edit, ContainerData container, BlockKey key, bool isEmpty)
    {
        edit.Add(container);
        for (var i = 0; i < container.Size.X * container.Size.Y; i++)
        {
            var slot = edit.Add(
                new ContainerSlotData
                {
                    OwnerID = container.ID,
                    Color = key.Color,
                    Shape = key.Shape,
                }
            );
            if (!isEmpty)
                edit.Add(
                    new BlockColorData
                    {
                        OwnerID = slot.ID,
                        Color = key.Color,
                        Shape = key.Shape,
                    }
                );
        }
    }
}

/// <summary>Changes the kind of block that a container slot or a picture slot requires.</summary>
class ChangeSlotColorUndo(ColorSlotData slot, BlockKey key) : EditCommand
{
    protected ColorSlotData Slot => slot;
    protected BlockKey Key => key;

    protected override void Apply(LevelEdit edit)
    {
        edit.Set(slot, s => s.Color, key.Color);
        edit.Set(slot, s => s.Shape, key.Shape);
    }
}

/// <summary>Changes a slot together with its plain, mystery or boxed block.</summary>
sealed class ChangeSlotAndBlockColorUndo(ColorSlotData slot, BlockKey key) : ChangeSlotColorUndo(slot, key)
{
    protected override void Apply(LevelEdit edit)
    {
        base.Apply(edit);
        if (edit.Records.BlockOn(Slot.ID) is { } block && (block is BlockColorData || block.IsColorKeeper()))
            edit.SetBlockKey(block, Key);
    }
}
