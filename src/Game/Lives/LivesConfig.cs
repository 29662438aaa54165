using Game.Adverts;
using Newtonsoft.Json;

namespace Game.Lives;

/// <summary>Configures lives and how they are refilled.</summary>
public sealed class LivesConfig : AbstractItemConfig
{
    [JsonProperty("Lives")]
    public ItemReference Lives { get; init; } = ItemReference.None;

    /// <summary>The price of one life.</summary>
    [JsonProperty("Price")]
    public ConsumablePack Price { get; init; } = new();

    /// <summary>The placement of adverts that grant lives.</summary>
    [JsonProperty("AdPlacementId"), Names(typeof(IAdvertPlacementConfig))]
    public string? AdPlacementId { get; init; }

    /// <summary>The number of lives granted for one advert.</summary>
    [JsonProperty("AdReward")]
    public int AdReward { get; init; } = 1;

    [JsonProperty("Notifications")]
    public IReadOnlyList<NotificationData> Notifications { get; init; } = [];

    public NotificationData? GetNotification(string id) => Notifications.FirstOrDefault(data => data.ID == id);
}
