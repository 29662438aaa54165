using Kernel.Level;

namespace Kernel.Blocks;

public sealed class BlockColorModel(BlockColorData data) : BlockBase<BlockColorData>(data), IBlockColorFeature, IHasSkin
{
    public override int Color => Data.Color;
    public override BlockShape Shape => Data.Shape;
    public int Skin => (int)Data.Shape;

    public bool IsJumpedOut { get; private set; }
    public bool Spring => Data.Spring && !IsJumpedOut;

    public void DoSpring() => IsJumpedOut = true;
}
