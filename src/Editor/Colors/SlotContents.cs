namespace Editor.Colors;

/// <summary>Finds the block on a slot of any kind, whatever covers it.</summary>
static class SlotContents
{
    /// <summary>Returns a slot's plain, hidden, mystery or boxed block or its bomb, or <c>null</c>.</summary>
    public static FeatureOwnerData? BlockOn(this LevelRecords records, int slotId) =>
        records
            .OwnedBy(slotId)
            .OfType<FeatureOwnerData>()
            .FirstOrDefault(static feature => feature.InnerBlock() != null);

    /// <summary>Returns the record with a block's color, shape and spring, or <c>null</c> for anything but a block.</summary>
    public static BlockColorData? InnerBlock(this ILevelRecord record) =>
        record switch
        {
            BlockHiddenData hidden => hidden.Block,
            BlockMysteryData mystery => mystery.Block,
            BlockBoxData box => box.Block,
            BombColorData bomb => bomb.Block,
            _ => record as BlockColorData,
        };

    /// <summary>Returns whether a feature is a mystery block or a box.</summary>
    public static bool IsColorKeeper(this ILevelRecord? record) => record is BlockMysteryData or BlockBoxData;

    public static bool Has<T>(this LevelRecords records, int ownerId)
        where T : class => records.FeatureOf<T>(ownerId) != null;

    /// <summary>Returns the slots of a container or a figure generator in the order that gives them their cells.</summary>
    public static List<ObjectData> SlotsOf(this LevelData level, ObjectData owner) =>
        owner switch
        {
            ContainerData => [.. level.CellSlots.Where(slot => slot.OwnerID == owner.ID)],
            FigureGeneratorData => [.. level.FigureGeneratorSlots.Where(slot => slot.OwnerId == owner.ID)],
            _ => [],
        };

    /// <summary>Changes the color and shape of a block, and its entry in the painter if it is hidden.</summary>
    public static void SetBlockKey(this LevelEdit edit, FeatureOwnerData feature, BlockKey key)
    {
        var block = feature.InnerBlock()!;
        var old = new BlockKey(block.Color, block.Shape);
        if (old == key)
            return;
        if (feature.HiddenColor() is { } hidden)
            edit.ChangeColorInPainter(hidden, key.Color);
        edit.Change(feature, () => (block.Color, block.Shape) = key, () => (block.Color, block.Shape) = old);
    }
}
