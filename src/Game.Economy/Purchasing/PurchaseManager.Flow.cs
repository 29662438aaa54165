namespace Game.Economy.Purchasing;

public sealed partial class PurchaseManager
{
    /// <summary>Holds back a failure while the player may still be authenticating the payment.</summary>
    TaskTimer? _authentication;

    Purchase? InFlight => coordinator.Current is { IsWebStore: false } purchase ? purchase : null;

    /// <summary>Buys from the platform's store. Features call <see cref="PurchaseProxy"/> instead.</summary>
    /// <exception cref="InvalidOperationException">Billing is not ready, or another purchase is in flight.</exception>
    public async Task<PurchaseResult> Purchase(
        string source,
        Product product,
        PurchaseStatistic statistic,
        CancellationToken ct = default,
        Seller seller = default
    )
    {
        Log.Info($"[Purchase] Initiated: {product.ID} from {source}");
        var purchase = new Purchase(source, product, statistic, PaymentStoreId.AppStore);
        statistic.Screen = states.CurrState?.Name;
        if (!policy.IsAvailable || !Device.IsNetworkReachable)
            return PurchaseResult.Unavailable(purchase);
        Require(_isAvailable, "Billing is not initialized! Can't perform any purchases before init");
        Require(
            coordinator.Current == null,
            "Already in progress! Can't perform any purchases before previous purchase is complete"
        );
        return await coordinator.Run(purchase, seller, "[Purchase]", AskStore, ct);

        Task AskStore(CancellationToken _)
        {
            billing.InitiatePurchase(_fetcher.Define(product));
            return Task.CompletedTask;
        }
    }

    /// <summary>Processes a product as if the store had delivered it. Only for admin builds.</summary>
    public void TestInventoryPurchase(string productID)
    {
        if (!Constants.Admin)
            throw new InvalidOperationException(nameof(TestInventoryPurchase));
        IProduct product = ProductConfig.Get(productID) ?? (IProduct)new SourceProduct { ID = productID };
        ProcessPurchase(new(_fetcher.Find(product) ?? new(_fetcher.Define(product), null), TransactionID: null));
    }

    public void ProcessPurchase(StoreOrder order)
    {
        Require(!Constants.Debug || deviceSettings.GetInt(FAIL_KEY, 1) != 0, "Processing disabled by ADMIN");
        var storeID = order.Product.Definition.ID;
        Log.Info($"[Purchase] Process: {storeID}");
        Require(_isAvailable, "Billing is not initialized! Can't process any purchase before init");
        if (coordinator.TryConfirm(order.TransactionID, Confirm))
            return;

        var awaited = InFlight;
        if (awaited != null && StoreIDOf(awaited) != storeID)
        {
            // The order is paid all the same, so it is granted as a late one.
            Log.Error($"[Purchase] Store Specific ProductID mismatch! {StoreIDOf(awaited)} vs {storeID}");
            awaited = null;
        }
        var purchase = awaited
            ?? inventory.ProcessPurchase(settings.ConvertToProductID(storeID), PaymentStoreId.AppStore);
        Log.Info($"[Purchase] Success: {purchase.Product.ID}");
        if (awaited != null || InFlight == null)
            _authentication?.Cancel();
        var source = purchase.Source ?? PurchaseCategory.INVENTORY;
        var result = coordinator.Deliver(purchase, order.ToMetadata(billing.Platform), source, Confirm);

        // During start-up, the first game state shows all pending rewards by itself.
        if (awaited == null && states.CurrState != null && states.CurrState != typeof(InitState))
            queue.Enqueue(RewardsActionPriorities.RestoreRewards, new RewardsQueueAction(result.Reward!));

        void Confirm() => billing.Confirm(order);
    }

    void IBillingListener.OnPurchaseFailed(string? storeID, PurchaseFailureReason reason, string? message)
    {
        if (billing.Platform == Device.IOS && reason == PurchaseFailureReason.Unknown)
            FailUnlessAuthenticated(storeID, message).Forget();
        else
            Fail(storeID, reason, message);
    }

    internal async Task TestPurchase()
    {
        var statistic = new PurchaseStatistic
        {
            Category = PurchaseCategory.TEST,
            Type = "Test",
            Item = settings.TestIAP,
            Segment = "test",
        };
        var result = await Purchase("test", new(settings.TestIAP, 0, 0, new()), statistic);
        Log.Info(
            result.Status switch
            {
                PurchaseStatus.Success => "[Purchase] Test IAP - SUCCESS!",
                PurchaseStatus.Failure => $"[Purchase] Test IAP - FAILURE with reason: {result.Reason}",
                _ => "[Purchase] Test IAP - TIMEOUT!",
            }
        );
    }

    static void Require(bool condition, string message)
    {
        if (!condition)
            throw new InvalidOperationException($"[Purchase] {message}");
    }

    string StoreIDOf(Purchase purchase) => settings.ConvertToStoreID(purchase.Product.ID);

    async Task FailUnlessAuthenticated(string? storeID, string? message)
    {
        _authentication?.Cancel();
        using var timer = new TaskTimer(PurchaseCoordinator.SCA_TIMEOUT);
        _authentication = timer;
        await timer.Start();
        Fail(storeID, PurchaseFailureReason.Unknown, message);
    }

    void Fail(string? storeID, PurchaseFailureReason reason, string? message)
    {
        Log.Warning($"[Purchase] Failure with reason: {reason}\n{message?.Trim()}");
        Require(_isAvailable, "Failure: Billing is not initialized! Can't perform fail of any purchase before init");
        if (InFlight is not { } purchase)
        {
            Require(
                reason == PurchaseFailureReason.DuplicateTransaction,
                $"Failure: purchase does not exists! Reason: {reason}"
            );
            return;
        }
        Require(string.IsNullOrEmpty(storeID) || storeID == StoreIDOf(purchase), "Failure: product ID mismatch!");

        // After any other failure the store may still complete the payment.
        if (reason == PurchaseFailureReason.UserCancelled)
            inventory.RemovePurchase(purchase);
        coordinator.Fail(purchase, reason);
    }
}
