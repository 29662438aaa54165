using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Conveyor;

/// <summary>A carrier on the conveyor. Old files may hold some; a level makes its own.</summary>
public sealed class ConveyorSlotData : ObjectData
{
    [JsonProperty("OwnerID")]
    public int OwnerID { get; set; }
}

/// <summary>The carrier takes only these blocks.</summary>
public sealed class ConveyorColorSlotData : FeatureOwnerData
{
    /// <summary>Negative: any colour.</summary>
    [JsonProperty("_color")]
    public int Color { get; set; }

    [JsonProperty("_shape")]
    public BlockShape Shape { get; set; }

    public override ConveyorColorSlotModel ToModel() => new(this);

    // Slots are counted from the start; numbers beyond the last are passed over.
    public override void Check(LevelCheck check) { }
}

/// <summary>The carrier is a button, pressed while it holds a block.</summary>
public sealed class ConveyorSlotButtonData : FeatureOwnerData
{
    public override ConveyorSlotButtonModel ToModel() => new(this);

    public override void Check(LevelCheck check) { }
}
