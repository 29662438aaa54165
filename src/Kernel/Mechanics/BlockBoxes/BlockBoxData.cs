using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.BlockBoxes;

public enum BoxSkin
{
    Default,
}

/// <summary>A block in a box that opens when an adjacent block is taken.</summary>
public sealed class BlockBoxData : FeatureOwnerData
{
    [JsonProperty("Skin")]
    public BoxSkin Skin { get; set; }

    [JsonProperty("Block")]
    public BlockColorData? Block { get; set; }

    /// <summary>Whether the block inside still has to be painted.</summary>
    [JsonProperty("Hidden")]
    public bool Hidden { get; set; }

    public override BlockBoxModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        BlockColorData.CheckInside(Block, check);
    }
}
