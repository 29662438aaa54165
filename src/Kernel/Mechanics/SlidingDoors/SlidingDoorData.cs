using Kernel.Containers;
using Newtonsoft.Json;

namespace Kernel.Mechanics.SlidingDoors;

/// <summary>A door that is open while enough conveyor buttons are pressed.</summary>
public sealed class SlidingDoorData : ContainerFeatureData
{
    [JsonProperty("_buttons")]
    public int Buttons { get; set; }
}
