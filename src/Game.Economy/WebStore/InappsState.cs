using Newtonsoft.Json;

namespace Game.Economy.WebStore;

public enum InappPurchaseStatus
{
    None = 0,
    Pending = 1,

    /// <summary>The purchase was granted, and only the discharge remains.</summary>
    Applied = 2,
}

/// <summary>A payment session that the game has opened and not yet discharged.</summary>
public sealed class InappsState() : ProfileRecord
{
    public InappsState(PaymentStoreId store, string id, string productId, Purchase purchase)
        : this()
    {
        StoreId = store;
        Status = InappPurchaseStatus.Pending;
        Id = id;
        ProductId = productId;
        Purchase = purchase;
    }

    [JsonProperty("StoreId")]
    public PaymentStoreId StoreId { get; init; }

    [JsonProperty("Status")]
    public InappPurchaseStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The provider's ID of the session.</summary>
    [JsonProperty("Id")]
    public string Id { get; init; } = "";

    [JsonProperty("ProductId")]
    public string ProductId { get; init; } = "";

    [JsonProperty("Purchase")]
    public Purchase Purchase { get; init; } = new();
}
