using Game.Economy.WebStore;

namespace Game.Economy.Purchasing;

/// <summary>Prices and sells products for every feature, through whichever store the player uses.</summary>
public sealed class PurchaseProxy(
    PurchaseAccessPolicy policy,
    PurchaseManager store,
    AghanimStoreController webStore,
    PaymentLinksManager paymentLinks
)
{
    public bool IsAvailable => policy.IsAvailable;
    public bool ExternalPaymentAvailable => webStore.IsAvailable;

    /// <param name="benefit">What the web store adds, or an empty text if it is not available.</param>
    public string? GetPrice(Product product, out string benefit)
    {
        var isWeb = webStore.IsAvailable;
        benefit = isWeb ? webStore.GetBenefitValue(product) : "";
        return isWeb ? webStore.GetPrice(product) : store.GetPrice(product);
    }

    /// <summary>
    /// Buys a product. On success its reward is already saved as pending: show <see cref="PurchaseResult.Reward"/>
    /// and <see cref="PurchaseResult.Bonus"/>, for example with <see cref="PurchaseScreens"/>, and do not store them.
    /// </summary>
    /// <param name="source">The ID of the <see cref="IInventoryHandler"/> that takes a late purchase.</param>
    /// <param name="onPaid">
    /// Updates the seller's own records. It runs before the save that holds the reward, so that a crash cannot
    /// separate the two. A late purchase goes to the handler instead.
    /// </param>
    /// <param name="rewardSource">The source of the reward's transaction; by default <paramref name="source"/>.</param>
    /// <param name="label">What the checkout calls the product.</param>
    public async Task<PurchaseResult> Purchase(
        string source,
        Product product,
        PurchaseStatistic statistic,
        CancellationToken ct = default,
        Action<Purchase>? onPaid = null,
        string? rewardSource = null,
        ProductLabel label = default
    )
    {
        if (!product.Reward.CanBeSold(product.ID) || !IsAvailable)
            return PurchaseResult.Unavailable(new(source, product, statistic, PaymentStoreId.AppStore));
        var seller = new Seller(onPaid, rewardSource, label);
        return await paymentLinks.TryShowPaymentVariants(product) == PaymentType.Aghanim
            ? await webStore.Purchase(source, product, statistic, ct, seller)
            : await store.Purchase(source, product, statistic, ct, seller);
    }
}

/// <summary>What a waiting seller adds to the checkout and to the delivery of its purchase.</summary>
public readonly record struct Seller(Action<Purchase>? OnPaid, string? RewardSource, ProductLabel Label);

/// <summary>The texts that tell the player what is sold.</summary>
/// <param name="Promise">What the purchase brings besides the goods of the store product, if anything.</param>
public readonly record struct ProductLabel(LocalizationText Name, LocalizationText Promise = default);
