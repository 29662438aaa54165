using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.Painters;

/// <summary>A block that has no color until a painter gives it one.</summary>
public sealed class BlockHiddenData : FeatureOwnerData
{
    [JsonProperty("Block"), HiddenField]
    public BlockColorData? Block { get; set; }

    public override BlockHiddenModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        BlockColorData.CheckInside(Block, check);
    }
}
