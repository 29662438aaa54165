using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.MysteryBlocks;

/// <summary>A block that shows its color only once it can be taken.</summary>
public sealed class BlockMysteryData : FeatureOwnerData
{
    [JsonProperty("Block")]
    public BlockColorData? Block { get; set; }

    /// <summary>Whether the block inside still has to be painted.</summary>
    [JsonProperty("Hidden")]
    public bool Hidden { get; set; }

    public override BlockMysteryModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        BlockColorData.CheckInside(Block, check);
    }
}
