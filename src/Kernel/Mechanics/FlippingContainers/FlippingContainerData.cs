using Kernel.Containers;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.FlippingContainers;

/// <summary>One of two containers that share a position, back to back.</summary>
public sealed class FlippingContainerData : ContainerFeatureData
{
    [JsonProperty("LinkedID")]
    public int LinkedID { get; set; }

    /// <summary>Whether this side faces the player at the start.</summary>
    [JsonProperty("Master")]
    public bool Master { get; set; }

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.That(check.Level.FlippingBoxes.Exists(other => other.OwnerID == LinkedID), "has no other side");
    }
}
