using Engine.Graphics;
using Kernel.Animations;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.View;

namespace Kernel.Mechanics.Painters;

/// <summary>Draws a hidden block, and blends it to its color when it is painted.</summary>
public class BlockHiddenView : BlockColorFeatureView<BlockHiddenModel>
{
    static readonly SpriteSet<(BlockColorPalette Color, BlockShape Shape)> HiddenBlocks = new(
        static (theme, look) => BlockArt.Block(theme, look.Color, look.Shape)
    );

    float _painted;

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        base.UpdateView(format);
        _painted = 1;
    }

    /// <param name="progress">From 0 (still hidden) to 1 (fully painted).</param>
    public void UpdateBlockColor(float progress) => _painted = progress;

    protected override void DrawOver(Painter painter)
    {
        if (_painted < 1)
            painter.Draw(HiddenBlocks[(Views.Palette.GetHiddenColorPalette(), Model.Shape)], 1 - _painted);
    }
}
