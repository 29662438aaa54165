using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.Bombs;

/// <summary>A block that ends the level when its time runs out.</summary>
public sealed class BombColorData : FeatureOwnerData
{
    /// <summary>The countdown in seconds.</summary>
    [JsonProperty("Lifetime")]
    public int Lifetime { get; set; }

    [JsonProperty("Block"), HiddenField]
    public BlockColorData? Block { get; set; }

    public override BombColorModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.That(Lifetime > 0, "has no lifetime");
        BlockColorData.CheckInside(Block, check);
    }
}
