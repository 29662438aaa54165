namespace Game.Economy.WebStore;

/// <summary>
/// Sells through a payment page in the browser. The outcome is learned only when the game starts or regains focus, by
/// asking the provider about every session that is still open.
/// </summary>
[Setup(
    Grant = [SetupID.AghanimBilling],
    Dependency = [SetupID.GDPR, SetupID.Profile, SetupID.Inventory, SetupID.Billing]
)]
public sealed partial class AghanimStoreController(
    WebStoreProvider provider,
    WebStoreClient client,
    PurchaseAccessPolicy policy,
    PurchaseManager store,
    PurchaseCoordinator coordinator,
    InventoryManager inventory,
    PurchaseScreens screens,
    IProfileManager profiles,
    IGameStateHolder states,
    EventDispatcher dispatcher,
    IPlatform platform
) : ISetupable
{
    internal const string Tag = "[AghanimStoreController]";

    bool _isSetupCompleted,
        _isCheckingSessions;

    public bool IsAvailable => policy.IsAvailable && provider.IsOpen;
    public PaymentStoreId StoreId => provider.StoreId;

    PaymentProfile Profile => profiles.Get<PaymentProfile>();

    public Task<bool> Setup()
    {
        Log.Info($"{Tag} Start initialize...");
        _isSetupCompleted = true;
        return Task.FromResult(true);
    }

    /// <summary>Buys from the web store. Features call <see cref="PurchaseProxy"/> instead.</summary>
    public async Task<PurchaseResult> Purchase(
        string source,
        Product product,
        PurchaseStatistic statistic,
        CancellationToken ct = default,
        Seller seller = default
    )
    {
        if (!policy.IsAvailable)
            return PurchaseResult.Unavailable(new(source, product, statistic, StoreId));
        Log.Info($"{Tag} {StoreId} Initiated: {product.ID} from {source}");
        var bonus = Config.DefaultConvertRewardItem is { AssetGUID.Length: > 0 } item
            ? Reward.Of(new ConsumablePack(item, GetBonusForPurchase(product)))
            : null;
        var purchase = new Purchase(source, product, statistic, StoreId, bonus);
        statistic.Screen = states.CurrState?.Name;
        if (!Device.IsNetworkReachable)
            return PurchaseResult.Unavailable(purchase);
        if (coordinator.Current != null)
        {
            Log.Warning($"{Tag} Already in progress! Can't perform any purchases before previous purchase is complete");
            return new(purchase, PurchaseStatus.Failure, PurchaseFailureReason.ExistingPurchasePending);
        }
        return await coordinator.Run(
            purchase,
            seller,
            Tag,
            token => CreateSession(purchase, GetPriceDiscountPercent(), token),
            ct
        );
    }

    /// <summary>Returns the current provider's sessions. Those of the other one wait until it is chosen again.</summary>
    public List<InappsState> GetClientReferrersWithStatus(InappPurchaseStatus status) =>
        [.. Profile.DischargedPaylogs.Where(record => record.StoreId == StoreId && record.Status == status)];

    public void OnPurchaseFailure(Purchase purchase, string message)
    {
        Log.Warning($"{Tag} Failure with reason: {message}\n{message.Trim()}");
        inventory.RemovePurchase(purchase);
        coordinator.Fail(purchase, PurchaseFailureReason.Unknown);
    }

    async Task CreateSession(Purchase purchase, int storeDiscount, CancellationToken ct)
    {
        var (session, reason) = await client.CreateSession(purchase, storeDiscount, ct);
        if (ct.IsCancellationRequested)
            return;
        if (session == null || !policy.IsAvailable)
        {
            OnPurchaseFailure(purchase, session == null ? reason : "Purchasing is unavailable for this campaign");
            return;
        }

        // A session that is paid without a record on disk could never be granted.
        Profile.StartInappPurchase(session.PurchaseId!, purchase.Product.ID, purchase, purchase.StoreID);
        if (!profiles.Save())
        {
            Profile.CompleteInappPurchase(session.PurchaseId!);
            OnPurchaseFailure(purchase, "The session cannot be saved");
            return;
        }
        dispatcher.Dispatch(new AghanimEvent(AghanimEvent.START_PURCHASE));
        platform.OpenUrl(session.Page!.AbsoluteUri);
    }

    [EventHandler(ApplicationEventSignal.FOCUS, priority: int.MaxValue), EventHandler(ApplicationEventSignal.STARTED)]
    void OnReturn()
    {
        if (_isSetupCompleted && !_isCheckingSessions && provider.Address != null)
            CheckServerAllSessionsStatuses().Forget();
    }

    async Task CheckServerAllSessionsStatuses()
    {
        foreach (var applied in GetClientReferrersWithStatus(InappPurchaseStatus.Applied))
            coordinator.TryConfirm(applied.Id, () => Discharge(applied.Id));
        var pending = GetClientReferrersWithStatus(InappPurchaseStatus.Pending);
        if (pending.Count == 0)
            return;

        _isCheckingSessions = true;
        try
        {
            if (await client.RequestSessionsStatuses() is not { } sessions)
            {
                Log.Warning($"{Tag} Request sessions failed, need reattempt");
                return;
            }
            foreach (var record in pending)
                await Settle(record, sessions.Find(record.Id));
            HandleUnknownSessions(pending, sessions);
        }
        finally
        {
            _isCheckingSessions = false;
        }
    }

    async Task Settle(InappsState record, PaymentLinksSessionResponseData? session)
    {
        if (session == null || session.IsFailed)
            HandleFailedPurchase(record, PurchaseFailReason.Unknown);
        else if (session.Is(AghanimSessionStatus.COMPLETED))
            await ProcessPurchaseSuccess(record);
        else if (session.Is(AghanimSessionStatus.PENDING))
            coordinator.End(new(record.Purchase, PurchaseStatus.Failure));
    }

    void HandleFailedPurchase(InappsState record, PurchaseFailReason reason)
    {
        Log.Warning($"{Tag} Purchase failed - Product: '{record.ProductId}', PurchaseFailureReason: {reason}");
        OnPurchaseFailure(record.Purchase, reason);
        Discharge(record.Id);
    }

    async Task ProcessPurchaseSuccess(InappsState record)
    {
        Log.Warning(
            $"{Tag} Purchase success for link {record.Id}, IAPId: {record.ProductId}, Store: {StoreId}, Referrer: {record.Id}"
        );
        var purchase = record.Purchase;
        var isLate = !coordinator.IsWaitingFor(purchase);
        if (isLate)
            inventory.HandleRestoredPurchase(purchase);
        record.Status = InappPurchaseStatus.Applied;
        var metadata = new PurchaseMetadata
        {
            StoreID = record.ProductId,
            TransactionID = record.Id,
            Currency = AxonTracking.USD,
            Price = purchase.Product.USD,
        };
        var result = coordinator.Deliver(purchase, metadata, TransactionSource.AGHANIM_FALLBACK, () =>
            Discharge(record.Id)
        );
        if (isLate)
            await screens.ShowReward(result.Reward!, result.Bonus);
    }

    /// <summary>A completed session without a record is left alone, so that support can still find it.</summary>
    void HandleUnknownSessions(List<InappsState> pending, PaymentLinksSessionsResponse sessions)
    {
        var open = GetClientReferrersWithStatus(InappPurchaseStatus.Pending);

        // A session that was opened during the check is missing from the reply only because it is newer.
        foreach (var record in open.Intersect(pending).Where(record => sessions.Find(record.Id) == null))
        {
            Log.Warning($"{Tag} client applied (waiting for discharge) - server has no session => Force DISCHARGE");
            Discharge(record.Id);
        }
        foreach (var session in sessions.Sessions)
        {
            var id = session.TransactionId;
            var isKnown = pending.Exists(record => record.Id == id);
            if (session.IsFailed && !isKnown)
                Discharge(id);
            if (!session.Is(AghanimSessionStatus.PENDING))
                continue;
            if (!isKnown)
                Log.Warning($"{Tag} Server session {id} with status {session.Status} is unknow for client");
            if (open.Exists(record => record.Id == id))
                Log.Warning($"{Tag} server has status pending, and client pending {id}");
        }
    }

    void Discharge(string id) => client.RequestDischargeSession(id).Forget();
}
