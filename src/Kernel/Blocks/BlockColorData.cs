using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Blocks;

/// <summary>The record of a colored block. Its owner is the cell, slot or box that holds it.</summary>
public sealed class BlockColorData : FeatureOwnerData
{
    [JsonProperty("Color")]
    public int Color { get; set; }

    [JsonProperty("Shape")]
    public BlockShape Shape { get; set; }

    /// <summary>Whether the block jumps onto the conveyor as soon as it is free.</summary>
    [JsonProperty("Spring")]
    public bool Spring { get; set; }

    public override BlockColorModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        CheckInside(this, check);
    }

    /// <summary>Validates a block that is nested in another record and has no owner of its own.</summary>
    public static void CheckInside(BlockColorData? block, LevelCheck check)
    {
        check.That(block != null, "has no block inside");
        check.That(new BlockKey(block!.Color, block.Shape).IsValid, "has an invalid color or shape");
    }
}
