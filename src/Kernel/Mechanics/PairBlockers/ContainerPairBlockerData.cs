using Kernel.Containers;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.PairBlockers;

public enum ContainerPairBlockerSkin
{
    CutRope,
    KeyLock,
    Count,
}

/// <summary>Keeps its container closed until every lock has met its key.</summary>
public sealed class ContainerPairBlockerData : ContainerFeatureData
{
    [JsonProperty("Skin"), HiddenField]
    public ContainerPairBlockerSkin Skin { get; set; }

    /// <summary>One entry a lock; padlocks open to any key, so that their colours don't count.</summary>
    [JsonProperty("Colors")]
    public List<int> Colors { get; } = [];

    public override ContainerPairBlockerModel ToModel() => new(this);
}

/// <summary>A key, or scissors for ropes of one colour, lying on a cell.</summary>
public sealed class ContainerPairKeyData : FeatureOwnerData
{
    [JsonProperty("Skin"), HiddenField]
    public ContainerPairBlockerSkin Skin { get; set; }

    [JsonProperty("Color")]
    public int Color { get; set; }

    public override ContainerPairKeyModel ToModel() => new(this);
}
