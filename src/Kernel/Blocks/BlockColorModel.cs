using Kernel.Level;

namespace Kernel.Blocks;

public sealed class BlockColorModel(BlockColorData data) : BlockBase<BlockColorData>(data), IBlockColorFeature, IHasSkin
{
    BlockShape? _shapeAlias;

    public override int Color => Data.Color;
    public override BlockShape Shape => _shapeAlias ?? Data.Shape;
    public int Skin => (int)Shape;

    public bool IsJumpedOut { get; private set; }
    public bool Spring => Data.Spring && !IsJumpedOut;

    public void DoSpring() => IsJumpedOut = true;

    /// <summary>Makes the block count as another shape, as a revive does for what a bomb left behind.</summary>
    public void SetShapeAlias(BlockShape shape) => _shapeAlias = shape;
}
