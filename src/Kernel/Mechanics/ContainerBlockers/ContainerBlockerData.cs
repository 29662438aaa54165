using Kernel.Containers;
using Newtonsoft.Json;

namespace Kernel.Mechanics.ContainerBlockers;

public enum ContainerBlockerSkin
{
    Black,
    Ice,
    Count,
}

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
}
