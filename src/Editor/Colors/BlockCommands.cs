namespace Editor.Colors;

/// <summary>Puts a plain block on an empty slot of any kind.</summary>
sealed class AddBlockColorUndo(ObjectData slot, BlockKey key) : EditCommand
{
    protected override void Apply(LevelEdit edit) =>
        edit.Add(
            new BlockColorData
            {
                OwnerID = slot.ID,
                Color = key.Color,
                Shape = key.Shape,
            }
        );
}

/// <summary>Takes everything off a slot.</summary>
sealed class RemoveBlockFeatureUndo(ObjectData slot) : EditCommand
{
    protected override void Apply(LevelEdit edit) => edit.Records.OwnedBy(slot.ID).ToList().ForEach(edit.Delete);
}

/// <summary>Changes the color and shape of a block of any kind.</summary>
sealed class UpdateMechanicColorUndo(FeatureOwnerData block, BlockKey key) : EditCommand
{
    protected override void Apply(LevelEdit edit) => edit.SetBlockKey(block, key);
}

sealed class ToggleBlockSpringUndo(FeatureOwnerData feature) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var block = feature.InnerBlock()!;
        edit.Change(feature, Toggle, Toggle);

        void Toggle() => block.Spring = !block.Spring;
    }
}

/// <summary>Makes a plain block a mystery, a box, a bomb or a hidden block.</summary>
sealed class CreateColorKeeperUndo(BlockColorData block, LevelObjectType type) : EditCommand
{
    const int BombLifetime = 240;

    protected override void Apply(LevelEdit edit)
    {
        FeatureOwnerData? cover = type switch
        {
            LevelObjectType.MysteryBlock => new BlockMysteryData { Block = block },
            LevelObjectType.BoxBlock => new BlockBoxData { Block = block },
            LevelObjectType.BombColor => new BombColorData { Block = block, Lifetime = BombLifetime },
            LevelObjectType.BlockHidden => new BlockHiddenData { Block = block },
            _ => null,
        };
        if (cover == null)
            return;
        cover.OwnerID = block.OwnerID;
        edit.Remove(block);
        edit.AddFeature(cover);
    }
}

/// <summary>Turns a hidden block or a bomb into a plain block without a spring.</summary>
/// <param name="fallbackColor">The color for a block that has none.</param>
sealed class RemoveColorFeatureUndo(FeatureOwnerData feature, int fallbackColor) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var block = feature.InnerBlock()!;
        edit.Delete(feature);
        edit.Add(
            new BlockColorData
            {
                OwnerID = feature.OwnerID,
                Color = block.Color < 0 ? fallbackColor : block.Color,
                Shape = feature is BombColorData ? BlockShape.Cylinder : block.Shape,
            }
        );
    }
}

/// <summary>Takes the block out of a mystery or a box. A hidden one stays hidden and keeps its entry in the painter.</summary>
sealed class RemoveColorKeeperUndo(FeatureOwnerData keeper) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var block = keeper.InnerBlock()!;
        edit.Remove(keeper);
        edit.Add<FeatureOwnerData>(
            keeper.HiddenColor() != null
                ? new BlockHiddenData { OwnerID = keeper.OwnerID, Block = block }
                : new BlockColorData
                {
                    OwnerID = keeper.OwnerID,
                    Color = block.Color,
                    Shape = block.Shape,
                    Spring = block.Spring,
                }
        );
    }
}

/// <summary>Hides or shows the color of a mystery or a box.</summary>
sealed class ChangeHiddenColorKeeperUndo(FeatureOwnerData keeper) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var hides = keeper.HiddenColor() == null;
        if (keeper is BlockMysteryData mystery)
            edit.Set(mystery, m => m.Hidden, hides);
        else
            edit.Set((BlockBoxData)keeper, b => b.Hidden, hides);
        if (hides)
            edit.AddColorToPainter(keeper.InnerBlock()!.Color);
        else
            edit.RemoveColorFromPainter(keeper.InnerBlock()!.Color);
    }
}

/// <summary>Puts a hidden block into a mystery or a box, which takes over its entry in the painter.</summary>
sealed class PackHiddenToColorKeeperUndo(BlockHiddenData hidden, LevelObjectType type) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        edit.Remove(hidden);
        edit.Add<FeatureOwnerData>(
            type == LevelObjectType.BoxBlock
                ? new BlockBoxData
                {
                    OwnerID = hidden.OwnerID,
                    Block = hidden.Block,
                    Hidden = true,
                }
                : new BlockMysteryData
                {
                    OwnerID = hidden.OwnerID,
                    Block = hidden.Block,
                    Hidden = true,
                }
        );
    }
}

/// <summary>Puts a key or scissors on a slot's block, or changes those that are there.</summary>
sealed class AddKeyPairBlockerUndo(ObjectData slot, ContainerPairBlockerSkin skin, int color) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var key = edit.Records.FeatureOf<ContainerPairKeyData>(slot.ID);
        if (key?.Skin != skin)
        {
            edit.Delete(key);
            edit.Add(
                new ContainerPairKeyData
                {
                    OwnerID = slot.ID,
                    Skin = skin,
                    Color = color,
                }
            );
        }
        else if (skin == ContainerPairBlockerSkin.CutRope)
            edit.Set(key, k => k.Color, color);
    }
}

/// <summary>Deletes an object's feature of one kind, or adds the given one if it has none.</summary>
sealed class ToggleFeatureUndo<T>(ObjectData owner, T feature) : EditCommand
    where T : FeatureOwnerData
{
    protected override void Apply(LevelEdit edit)
    {
        feature.OwnerID = owner.ID;
        if (edit.Records.FeatureOf<T>(owner.ID) is { } present)
            edit.Delete(present);
        else
            edit.Add(feature);
    }
}
