using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.Mechanics.Painters;

/// <summary>A block that has no color until it is painted.</summary>
public sealed class BlockHiddenModel(BlockHiddenData data)
    : BlockBase<BlockHiddenData>(data),
        IBlockColorFeature,
        IHiddenBlock,
        IHasSkin
{
    int _color = -1;

    public BlockColorData BlockColorData => Data.Block!;
    public override int Color => _color;
    public override BlockShape Shape => BlockColorData.Shape;
    public int Skin => (int)Shape;
    public bool IsHiddenColor => _color < 0;

    /// <summary>The color that the designer meant the block to get. Only a painter decides its real color.</summary>
    public int HiddenColor => BlockColorData.Color;
    public int PrecalculatedColor { get; set; } = -1;
    public bool IsJumpedOut { get; private set; }
    public bool Spring => BlockColorData.Spring && !IsJumpedOut;

    public void DoSpring() => IsJumpedOut = true;

    public void Paint(int color)
    {
        _color = color;
        PrecalculatedColor = -1;
    }
}
