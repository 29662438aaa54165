using Kernel.Containers;
using Newtonsoft.Json;

namespace Kernel.Mechanics.HalfLockers;

/// <summary>Tapes up the cells between two corners until the others are filled.</summary>
public sealed class HalfLockerContainerData : ContainerFeatureData
{
    [JsonProperty("LeftSlotID")]
    public int LeftSlotID { get; set; }

    [JsonProperty("RightSlotID")]
    public int RightSlotID { get; set; }
}
