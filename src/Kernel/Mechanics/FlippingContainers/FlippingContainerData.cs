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

    public override FlippingContainerModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        var sides = check.Level.FlippingBoxes;
        var other = sides.Find(side => side.OwnerID == LinkedID && side.LinkedID == OwnerID && side != this);
        check.That(other != null && LinkedID != OwnerID, "has no other side");
        check.That(other!.Master != Master, "needs exactly one master side");
        check.That(sides.Count(side => side.OwnerID == OwnerID) == 1, "belongs to more than one pair");
        check.That(!check.Refers<ContainerData>(OwnerID).Generator, "is inside a generator");
    }
}
