using Game.Economy.WebStore;

namespace Game.Economy.Bank;

sealed class BankTracker(QMX analytics, PurchaseProxy purchases)
{
    public const string PurchaseAction = "bank_purchase";

    [Inject]
    readonly IAxonTracker _axon = null!;

    /// <summary>The properties of the purchase in flight.</summary>
    Properties? _cachedParams;

    public void Track(string action, IBankModel bank) =>
        analytics.LogEvent(action, Describe(bank).Merge("source", bank.Source));

    public void Track(
        string action,
        IBankModel bank,
        IBankItemModel entry,
        string? payload = null,
        string? platform = null,
        PurchaseFailureReason? failureReason = null
    )
    {
        var properties = Describe(bank)
            .Merge("type", entry.Type.ToString().ToLowerInvariant())
            .Merge("item", entry.ID)
            .Merge("source", bank.Source)
            .Merge("payload", payload)
            .Merge("external_payment", purchases.ExternalPaymentAvailable ? "available" : "disabled")
            .Merge("purchase_platform", platform)
            .Merge("reason", failureReason?.ToString());
        _cachedParams = action == PurchaseAction ? properties : null;
        analytics.LogEvent(action, properties);
    }

    public void ShopOpened(IBankModel bank) => _axon.ShopOpened(bank.ID, bank.Segment, bank.Source);

    static Properties Describe(IBankModel bank) =>
        new(ignoreNullValues: true)
        {
            { "bank_id", bank.ID },
            { "segment", bank.Segment },
            { "content", string.Join('#', bank.Items.Select(item => item.ID)) },
        };

    [EventHandler(PaymentLinksEvent.PAYMENT_LINKS_WINDOW_SHOW)]
    void OnPaymentLinksWindow()
    {
        if (_cachedParams != null)
            analytics.LogEvent("bank_external_payment_open", _cachedParams);
    }
}
