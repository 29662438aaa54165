using Newtonsoft.Json;

namespace Game.Economy.WebStore;

/// <summary>Who may use the web store, and what they gain by it.</summary>
[JsonPolymorph]
public sealed class AghanimStoreConfig : RemoteConfig<AghanimStoreConfig>
{
    [JsonProperty("StoreId")]
    public PaymentStoreId StoreId { get; init; }

    /// <summary>If these are met, the provider is Aghanim.</summary>
    [JsonProperty("Requirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> Requirements { get; init; } = [];

    /// <summary>If only these are met, the provider is AppCharge.</summary>
    [JsonProperty("AppChargeRequirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> AppChargeRequirements { get; init; } = [];

    /// <summary>The discount once the player has paid through the current provider.</summary>
    [JsonProperty("PriceDiscountPercent")]
    public int PriceDiscountPercent { get; init; } = 5;

    [JsonProperty("FirstPriceDiscountPercent")]
    public int FirstPriceDiscountPercent { get; init; } = 10;

    [JsonProperty("MinimalPriceToUse")]
    public float MinimalPriceToUse { get; init; }

    /// <summary>The picture on the payment page.</summary>
    [JsonProperty("DefaultProductImageUrl")]
    public string DefaultProductImageUrl { get; init; } = "";

    /// <summary>The bonus for each started US dollar of the price.</summary>
    [JsonProperty("DefaultConvertRewardsRate")]
    public int DefaultConvertRewardsRate { get; init; } = 50;

    /// <summary>The item in which the bonus is paid.</summary>
    [JsonProperty("DefaultConvertRewardItem")]
    public ItemReference? DefaultConvertRewardItem { get; init; }
}

public sealed class AghanimStoreSettings(AghanimStoreConfig config)
    : RemoteConfigSettings<AghanimStoreConfig>(config, $"{nameof(AghanimStoreConfig)}:{nameof(AghanimStoreSettings)}");

/// <summary>Chooses between the two providers of the web store. The choice can change at any time.</summary>
public sealed class WebStoreProvider(AghanimStoreSettings settings, RequirementChecker checker, ServerConfig servers)
{
    [Inject]
    readonly IRemoteConfigRepository _repository = null!;

    public AghanimStoreConfig Config => settings.Config;
    public PaymentStoreId StoreId =>
        checker.Check(Config.Requirements) ? PaymentStoreId.Aghanim : PaymentStoreId.AppCharge;
    public string ServerId => StoreId == PaymentStoreId.Aghanim ? Server.Aghanim : Server.AppCharge;

    /// <summary>The chosen provider's base address, or <c>null</c> if it has none.</summary>
    public string? Address => servers.Get(ServerId);

    public bool IsOpen =>
        Address != null && (checker.Check(Config.Requirements) || checker.Check(Config.AppChargeRequirements));

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate() => settings.Refresh(_repository);
}
