using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Blocks;

/// <summary>A coloured block and the cell, slot or box that holds it.</summary>
public sealed class BlockColorData : FeatureOwnerData
{
    [JsonProperty("Color")]
    public int Color { get; set; }

    [JsonProperty("Shape")]
    public BlockShape Shape { get; set; }

    /// <summary>Jumps out of its place as soon as it can.</summary>
    [JsonProperty("Spring")]
    public bool Spring { get; set; }

    public override BlockColorModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        CheckInside(this, check);
    }

    /// <summary>For a block inside another record, which has no owner of its own.</summary>
    public static void CheckInside(BlockColorData? block, LevelCheck check)
    {
        check.That(block != null, "has no block inside");
        check.That(new BlockKey(block!.Color, block.Shape).IsValid, "has a colour or shape that doesn't exist");
    }
}
