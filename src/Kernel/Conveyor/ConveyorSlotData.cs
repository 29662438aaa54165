using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Conveyor;

/// <summary>A conveyor slot. Old level files may contain some, but a level creates its own.</summary>
public sealed class ConveyorSlotData : ObjectData
{
    [JsonProperty("OwnerID")]
    public int OwnerID { get; set; }
}

/// <summary>Restricts a conveyor slot to one color or shape.</summary>
public sealed class ConveyorColorSlotData : FeatureOwnerData
{
    /// <summary>The accepted color; a negative value accepts any.</summary>
    [JsonProperty("_color")]
    public int Color { get; set; }

    [JsonProperty("_shape")]
    public BlockShape Shape { get; set; }

    public override ConveyorColorSlotModel ToModel() => new(this);

    // The owner is a slot index, and indices past the last slot are ignored.
    public override void Check(LevelCheck check) { }
}

/// <summary>Makes a conveyor slot a button that is pressed while it holds a block.</summary>
public sealed class ConveyorSlotButtonData : FeatureOwnerData
{
    public override ConveyorSlotButtonModel ToModel() => new(this);

    public override void Check(LevelCheck check) { }
}
