using Kernel.Containers;
using Newtonsoft.Json;

namespace Kernel.Mechanics.SlidingDoors;

/// <summary>Open while enough buttons on the conveyor are pressed.</summary>
public sealed class SlidingDoorData : ContainerFeatureData
{
    [JsonProperty("_buttons")]
    public int Buttons { get; set; }
}
