namespace Editor.Viewport;

/// <summary>A box with the block that it holds.</summary>
sealed class BlockBoxEditorView : BlockBoxView
{
    protected override void Added()
    {
        base.Added();
        DrawnPart.AddTo(Object, 2 * Depth.OverBlock, painter =>
            painter.DrawInnerBlock(Views.Palette, Model.Block, Model.Hidden)
        );
    }
}

/// <summary>A mystery with its real color.</summary>
sealed class BlockMysteryEditorView : BlockMysteryView
{
    protected override void Added() =>
        DrawnPart.AddTo(Object, Depth.OverBlock, painter =>
            painter.DrawInnerBlock(Views.Palette, Model.Block, Model.Hidden)
        );
}

/// <summary>A hidden block with the color that it will be painted.</summary>
sealed class BlockHiddenEditorView : BlockHiddenView
{
    protected override void DrawOver(Painter painter) =>
        painter.DrawInnerBlock(Views.Palette, Model.BlockColorData, isHidden: true);
}
