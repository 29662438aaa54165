using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>A key, or scissors for cords of one color, on a cell.</summary>
public sealed class ContainerPairKeyData : FeatureOwnerData
{
    [JsonProperty("Skin"), HiddenField]
    public ContainerPairBlockerSkin Skin { get; set; }

    [JsonProperty("Color")]
    public int Color { get; set; }

    public override ContainerPairKeyModel ToModel() => new(this);
}
