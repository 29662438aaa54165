using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Blocks;

/// <summary>The record of a cell that accepts blocks of one color and shape.</summary>
public abstract class ColorSlotData : ObjectData
{
    /// <summary>The accepted color, or a negative value for any color.</summary>
    [JsonProperty("Color", Order = -7)]
    public int Color { get; set; }

    [JsonProperty("Shape", Order = -6)]
    public BlockShape Shape { get; set; }

    public override void Check(LevelCheck check) =>
        check.That(new BlockKey(Color, Shape).IsValid, "has an invalid color or shape");
}
