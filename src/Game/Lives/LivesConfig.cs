using Newtonsoft.Json;

namespace Game.Lives;

/// <summary>What a level costs, and how that comes back.</summary>
public sealed class LivesConfig : AbstractItemConfig
{
    [JsonProperty("Lives")]
    public ItemReference Lives { get; init; } = ItemReference.None;

    /// <summary>Of one life.</summary>
    [JsonProperty("Price")]
    public ConsumablePack Price { get; init; } = new();

    /// <summary>Where adverts for lives are shown.</summary>
    [JsonProperty("AdPlacementId")]
    public string? AdPlacementId { get; init; }

    /// <summary>Lives for one advert.</summary>
    [JsonProperty("AdReward")]
    public int AdReward { get; init; } = 1;
}
