using Kernel.Containers;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.LinkedLids;

/// <summary>A container that opens lids elsewhere when it leaves.</summary>
public sealed class LinkedLidConnectionData : ContainerFeatureData
{
    [JsonProperty("LidIds")]
    public List<int> LidIds { get; } = [];

    public override LinkedLidConnectionModel ToModel() => new(this);
}

/// <summary>A lid that opens when the containers linked to it have left.</summary>
public sealed class LinkedLidBlockerData : ContainerFeatureData
{
    [JsonProperty("_links")]
    public List<int> Links { get; } = [];

    public override LinkedLidBlockerModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.That(Links.Distinct().Count() == Links.Count, "names a connection twice");
    }
}
