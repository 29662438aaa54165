using Kernel.Containers;
using Newtonsoft.Json;

namespace Kernel.Mechanics.HalfLockers;

/// <summary>Locks the cells between two corner cells until the other cells are filled.</summary>
public sealed class HalfLockerContainerData : ContainerFeatureData
{
    [JsonProperty("LeftSlotID")]
    public int LeftSlotID { get; set; }

    [JsonProperty("RightSlotID")]
    public int RightSlotID { get; set; }

    public override HalfLockerContainerModel ToModel() => new(this);
}
