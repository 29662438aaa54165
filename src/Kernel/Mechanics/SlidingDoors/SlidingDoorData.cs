using Kernel.Containers;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.SlidingDoors;

/// <summary>A door that is open while enough conveyor buttons are pressed.</summary>
public sealed class SlidingDoorData : ContainerFeatureData
{
    [JsonProperty("_buttons")]
    public int Buttons { get; set; }

    public override SlidingDoorModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.That(Buttons >= 0, "needs a negative number of buttons");
    }
}
