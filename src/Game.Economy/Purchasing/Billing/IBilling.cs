namespace Game.Economy.Purchasing;

/// <summary>The platform's store. All callbacks arrive on the main loop.</summary>
public interface IBilling
{
    /// <summary>The name of the platform, as in <see cref="Device.Platform"/>.</summary>
    string Platform => Device.Platform;

    /// <summary>The products that the store must know for billing to be available.</summary>
    IReadOnlyList<ProductDefinition> Catalog { get; }

    /// <summary>Connects to the store, which then delivers every order that was paid but never confirmed.</summary>
    void Initialize(IBillingListener listener, BillingOptions options);

    /// <summary>Returns the store's product, or <c>null</c> if it does not know it.</summary>
    StoreProduct? Find(ProductDefinition product);

    /// <summary>Asks the store for further products. Returns <c>null</c> on success.</summary>
    Task<BillingError?> Fetch(IReadOnlyList<ProductDefinition> products);

    void InitiatePurchase(ProductDefinition product);

    /// <summary>Tells the store that an order is safely granted and must not be delivered again.</summary>
    void Confirm(StoreOrder order);
}

public interface IBillingListener
{
    void OnInitialized(IReadOnlyList<StoreProduct> products);
    void OnInitializeFailed(BillingError error);

    /// <summary>Receives a paid order, possibly more than once.</summary>
    void ProcessPurchase(StoreOrder order);

    void OnPurchaseFailed(string? storeID, PurchaseFailureReason reason, string? message = "no message");
}

public enum BillingStore
{
    Simulated,
    AppleAppStore,
    GooglePlay,
    AmazonAppStore,
    WindowsStore,
}

/// <param name="UseFakeStore">Whether a simulated store replaces the real one.</param>
/// <param name="UseMockBilling">Whether the Windows store runs against its mock system.</param>
public sealed record BillingOptions(BillingStore Store, bool UseFakeStore, bool UseMockBilling);

public sealed record BillingError(string Reason, string? Message = null);

public enum ProductType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <param name="ID">The product's ID in the store.</param>
/// <param name="USD">The configured price, for a store that has no prices of its own.</param>
public sealed record ProductDefinition(string ID, float USD = 0, ProductType Type = ProductType.Consumable);

/// <summary>A product's price and texts in the player's currency and language.</summary>
public sealed record ProductMetadata(
    string? IsoCurrencyCode,
    string? LocalizedPriceString,
    decimal LocalizedPrice,
    string? LocalizedTitle = null,
    string? LocalizedDescription = null
);

public sealed record StoreProduct(ProductDefinition Definition, ProductMetadata? Metadata);
