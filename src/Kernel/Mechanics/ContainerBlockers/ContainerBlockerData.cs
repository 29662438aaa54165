using Kernel.Containers;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.ContainerBlockers;

/// <summary>A cover that breaks after a number of hits.</summary>
public sealed class ContainerBlockerData : ContainerFeatureData
{
    [JsonProperty("Skin")]
    public ContainerBlockerSkin Skin { get; set; }

    [JsonProperty("Durability")]
    public int Durability { get; set; }

    /// <summary>The covered area in cells.</summary>
    [JsonProperty("Size"), JsonConverter(typeof(JsonConverterVector3Int))]
    public Vector3Int Size { get; set; }

    public override ContainerBlockerModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.That(Skin is ContainerBlockerSkin.Black or ContainerBlockerSkin.Ice, "has an invalid skin");
    }
}
