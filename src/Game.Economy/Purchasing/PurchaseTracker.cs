namespace Game.Economy.Purchasing;

/// <summary>Reports purchases to analytics and to the advert network.</summary>
public sealed class PurchaseTracker(QMX analytics)
{
    [Inject]
    readonly IAxonTracker _axon = null!;

    /// <summary>Reports the revenue of a completed purchase.</summary>
    public void Track(Purchase purchase)
    {
        var metadata = purchase.Metadata!;
        var statistic = purchase.Statistic;
        analytics.LogEvent(
            "payments_client",
            new()
            {
                { "currency", metadata.Currency },
                { "price", Cents((float)metadata.Price) },
                { "usd_price", Cents(purchase.Product.USD) },
                { "store_id", metadata.StoreID },
                { "transaction_id", metadata.TransactionID },
                { "transaction_time", purchase.Timestamp },
                { "payload", purchase.Payload },
                { "screen", statistic?.Screen },
                { "campaign", statistic?.Campaign },
                { "category", statistic?.Category },
                { "segment", statistic?.Segment },
                { "type", statistic?.Type },
                { "item", statistic?.Item },
                { "discount", purchase.Product.Discount },
                { "value", purchase.Product.Evaluate() },
                { "purchase_platform", purchase.Platform },
                { "device_name", AnalyticsDeviceInfo.DeviceName },
                { "device_model", AnalyticsDeviceInfo.DeviceModel },
            }
        );
        if (!purchase.IsWebStore)
            analytics.SetProperty("paying", true);
    }

    internal static int Cents(float price) => (int)MathF.Round(price * 100);

    [EventHandler(PurchaseEvent.START)]
    void OnStart(Purchase? purchase)
    {
        if (purchase is { Product: { } product, Statistic: var statistic })
            _axon.CheckoutStarted(
                new(product.ID, product.USD, 1),
                AxonTracking.USD,
                statistic?.Screen,
                statistic?.Category
            );
    }

    [EventHandler(PurchaseEvent.SUCCESS)]
    void OnSuccess(Purchase? purchase)
    {
        if (purchase is not { Product: { } product, Metadata: { } metadata, Statistic: var statistic })
            return;
        _axon.PurchaseCompleted(
            new(product.ID, metadata.Price, 1),
            metadata.Currency,
            metadata.TransactionID,
            metadata.StoreID,
            statistic?.Screen,
            statistic?.Category
        );
    }
}
