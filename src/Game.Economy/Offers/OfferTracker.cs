namespace Game.Economy.Offers;

public sealed class OfferTracker(QMX analytics, PurchaseProxy purchases)
{
    public const string PurchaseAction = "offer_purchase";

    [Inject]
    readonly IAxonTracker _axon = null!;

    /// <summary>The properties of the last attempt to buy.</summary>
    Properties? _cachedParams;

    string ExternalPayment => purchases.ExternalPaymentAvailable ? "available" : "disabled";

    /// <summary>Returns the properties with which an offer's events begin.</summary>
    public static Properties Describe(OfferModel offer) =>
        new()
        {
            { "offer_id", offer.ID },
            { "offer_type", offer.Type },
            { "campaign", offer.Campaign },
            { "segment", offer.SegmentID },
        };

    public void Track(string action, OfferModel offer, string? source) =>
        analytics.LogEvent(action, Describe(offer).Merge("status", offer.Status).Merge("source", source));

    /// <summary>Reports a successful purchase.</summary>
    public void Track(string action, OfferModel offer, OfferPurchase purchase) =>
        analytics.LogEvent(
            action,
            Describe(offer, purchase.Product, purchase.Payload, purchase.Source, purchase.Platform)
        );

    /// <summary>Reports an attempt to buy, or its failure.</summary>
    public void Track(
        string action,
        OfferModel offer,
        OfferProduct product,
        string source,
        string? platform = null,
        PurchaseFailureReason? reason = null
    )
    {
        var properties = Describe(offer, product, null, source, platform).Merge("reason", reason);
        if (action == PurchaseAction)
            _cachedParams = properties;
        analytics.LogEvent(action, properties);
    }

    /// <summary>Reports the offer's store products to the advert network.</summary>
    public void ProductsShown(OfferModel offer, string source)
    {
        var items = offer.Segment?.StoreProducts.Select(product => new AxonItem(product.ID, product.USD, 1)).ToList();
        _axon.ProductsShown(
            AxonTracking.USD,
            items?.Sum(item => item.Price) ?? 0,
            items,
            offer.ID,
            offer.Type,
            offer.SegmentID,
            source
        );
    }

    Properties Describe(OfferModel offer, OfferProduct product, string? payload, string source, string? platform) =>
        Describe(offer)
            .Merge("item", product.ID)
            .Merge("payload", payload)
            .Merge("status", offer.Status)
            .Merge("source", source)
            .Merge("purchase_platform", platform)
            .Merge("external_payment", ExternalPayment);

    [EventHandler(WebStore.PaymentLinksEvent.PAYMENT_LINKS_WINDOW_SHOW)]
    void OnPaymentLinksWindow()
    {
        if (_cachedParams != null)
            analytics.LogEvent("offer_external_payment_open", _cachedParams);
    }
}
