using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Game.Economy.WebStore;

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
sealed record PaymentLinksCreateSessionRequest(
    PaymentLinksPriceDetails PriceDetails,
    PaymentLinksOffer Offer,
    PaymentLinksUserInfo UserInfo,
    PaymentLinksStatistics Statistics
);

/// <param name="Price">The discounted price in hundredths of the currency.</param>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
sealed record PaymentLinksPriceDetails(int Price, string? Currency);

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
sealed record PaymentLinksOffer(string Sku, string? Name, string? Description, string? AssetUrl);

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
sealed record PaymentLinksUserInfo(
    string Platform,
    string? Email,
    string AppVersion,
    string? AdjustId,
    string? AdsId,
    string VendorId,
    string GoogleAppSetId
);

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
sealed record PaymentLinksStatistics(
    int UsdPrice,
    string ProfileSeed,
    string SessionPlatform,
    string SessionVersion,
    string? Screen,
    string? Campaign,
    string? Category,
    string? Segment,
    string? Type,
    string? Item,
    int Discount,
    int Value,
    string DeviceName,
    string DeviceModel,
    string Payload
);

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
sealed record PaymentLinksDischargeRequest(string PurchaseId);

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
sealed record PaymentLinksCreateSessionResponse(string? PurchaseId, string? Url)
{
    /// <summary>The payment page, or <c>null</c> if the address is not safe to hand to the system.</summary>
    [JsonIgnore]
    public Uri? Page =>
        Uri.TryCreate(Url, UriKind.Absolute, out var page)
        && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp && page.IsLoopback)
            ? page
            : null;
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
sealed record PaymentLinksSessionsResponse(List<PaymentLinksSessionResponseData> Sessions)
{
    public PaymentLinksSessionResponseData? Find(string id) => Sessions.Find(session => session.TransactionId == id);
}

/// <param name="Status">The name of an <see cref="AghanimSessionStatus"/>. Other values are ignored.</param>
sealed record PaymentLinksSessionResponseData(
    [property: JsonProperty("purchaseId")] string TransactionId,
    [property: JsonProperty("status")] string? Status
)
{
    [JsonIgnore]
    public bool IsFailed => Is(AghanimSessionStatus.FAILED) || Is(AghanimSessionStatus.CANCELLED);

    public bool Is(AghanimSessionStatus status) => Status == status.ToString();
}

enum AghanimSessionStatus
{
    CANCELLED = 0,
    COMPLETED = 1,
    PENDING = 2,
    FAILED = 3,
}

public sealed class AghanimEvent(string type) : Event(type)
{
    /// <summary>The payment page is about to open in the browser.</summary>
    public const string START_PURCHASE = "AghanimEvent.START_PURCHASE";
}
