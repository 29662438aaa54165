using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Blocks;

/// <summary>A cell that wants a block of one colour and shape.</summary>
public abstract class ColorSlotData : ObjectData
{
    /// <summary>Negative: any colour.</summary>
    [JsonProperty("Color", Order = -7)]
    public int Color { get; set; }

    [JsonProperty("Shape", Order = -6)]
    public BlockShape Shape { get; set; }

    public override void Check(LevelCheck check) =>
        check.That(new BlockKey(Color, Shape).IsValid, "wants a colour or shape that doesn't exist");
}
