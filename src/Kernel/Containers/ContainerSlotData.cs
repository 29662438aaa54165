using Kernel.Blocks;
using Newtonsoft.Json;

namespace Kernel.Containers;

/// <summary>One cell. Its place follows from its rank among its container's cells: row by row from the top left.</summary>
public sealed class ContainerSlotData : ColorSlotData
{
    [JsonProperty("CellBlockId")]
    public int OwnerID { get; set; }

    public override ContainerSlotModel ToModel() => new(this);
}
