using Kernel.Blocks;
using Newtonsoft.Json;

namespace Kernel.Containers;

/// <summary>One container slot. A container's slots are listed row by row from the top left.</summary>
public sealed class ContainerSlotData : ColorSlotData
{
    [JsonProperty("CellBlockId")]
    public int OwnerID { get; set; }

    public override ContainerSlotModel ToModel() => new(this);
}
