using Engine.Graphics;
using Kernel.Art;
using Kernel.Blocks;

namespace Kernel.View;

/// <summary>Any block that travels, whatever its model: out of reach it lies low and pale.</summary>
public abstract class BlockColorFeatureView<TModel> : LevelObjectView<TModel>, IFadeAbleView where TModel : class, IBlockColorFeature
{
    TwoLooks _block = null!;

    readonly record struct Look(BlockColour Colour, BlockShape Shape, bool Blocked, bool Spring);

    protected override void Added() => _block = new(Object, Depth.Block);

    protected override void OnInitialize() => UpdateView();

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        var colour = Views.ColourOf(Model.Color);
        _block.Show(Sprite(new(colour, Model.Shape, false, Model.Spring)), Sprite(new(colour, Model.Shape, true, Model.Spring)));
        SetFade(Model.IsBlocked && format == null ? 1 : 0);
    }

    public void SetFade(float value) => _block.SetFade(value);

    static Sprite Sprite(Look look) => SharedSprites<Look>.Of(
        look, static (theme, look) => BlockArt.Block(theme, look.Colour, look.Shape, look.Blocked, look.Spring));
}

public sealed class BlockColorView : BlockColorFeatureView<BlockColorModel>;
