namespace Game.Economy.Purchasing;

/// <summary>
/// Runs the one purchase that may be in flight, for either store. Its order of writes pays every order exactly once,
/// wherever the process ends:
/// <list type="number">
/// <item>The pending record is written before the store is asked.</item>
/// <item>Reward, pay log, seller's state and transaction ID go into one save of the profile.</item>
/// <item>Only then is the inventory updated and the order confirmed.</item>
/// </list>
/// </summary>
public sealed class PurchaseCoordinator(
    IProfileManager profiles,
    InventoryManager inventory,
    RewardManager rewards,
    WindowManager windows,
    EventDispatcher dispatcher,
    PurchaseTracker tracker
)
{
    /// <summary>The seconds after which the player may stop waiting.</summary>
    public const int SCA_TIMEOUT = 30;

    Flight? _flight;

    /// <summary>The purchase for which a caller is waiting, or <c>null</c>.</summary>
    public Purchase? Current => _flight?.Purchase;

    /// <summary>What the seller calls the product of <see cref="Current"/>.</summary>
    public ProductLabel CurrentLabel => _flight?.Seller.Label ?? default;

    PaymentProfile Profile => profiles.Get<PaymentProfile>();

    /// <summary>Records a purchase, asks the store, and shows the waiting screen until the purchase ends.</summary>
    /// <param name="tag">The store's prefix in the log.</param>
    internal async Task<PurchaseResult> Run(
        Purchase purchase,
        Seller seller,
        string tag,
        Func<CancellationToken, Task> askStore,
        CancellationToken ct
    )
    {
        var flight = new Flight(purchase, seller);
        _flight = flight;
        try
        {
            inventory.AddPurchase(purchase);
            if (!inventory.Save())
            {
                inventory.RemovePurchase(purchase);
                throw new IOException($"{tag} The purchase cannot be recorded");
            }
            dispatcher.Dispatch(new PurchaseEvent(PurchaseEvent.START, purchase));
            using ITimeoutLifecycle wait = windows.Show(
                new TimeoutScreenModel(SCA_TIMEOUT)
                {
                    AwaitText = "purchase.purchasing.text",
                    AbortText = "purchase.purchasing.button",
                }
            );
            using var either = CancellationTokenSource.CreateLinkedTokenSource(ct, wait.CancellationToken);

            // Ends the flight at the moment of cancellation, so that a delivery never goes to a caller who has left.
            using var abort = either.Token.Register(() =>
            {
                if (End(new(purchase, PurchaseStatus.Timeout)))
                    Log.Warning($"{tag} Cancelled: {purchase.Product.ID}");
            });

            // A store's own window would otherwise be queued behind the waiting screen.
            await Task.WhenAny(wait.ShowInitiation.AsTask(), flight.Result.Task);
            if (_flight == flight)
                await askStore(either.Token);
            return await flight.Result.Task;
        }
        catch (Exception ex)
        {
            Log.Warning($"{tag} Exception: {Current?.Product.ID ?? "NULL!"}");
            if (purchase.IsWebStore)
                Log.Warning(ex.ToString());
            else
                Log.Error(ex.Message, ex);
            End(new(purchase, PurchaseStatus.Failure));
            return await flight.Result.Task;
        }
    }

    internal bool IsWaitingFor(Purchase purchase) => Current?.Payload == purchase.Payload;

    /// <summary>Passes the result to the caller that waits for this purchase. Returns <c>false</c> if there is none.</summary>
    internal bool End(PurchaseResult result)
    {
        if (_flight is not { } flight || !IsWaitingFor(result.Purchase))
            return false;
        _flight = null;
        flight.Result.SetResult(result);
        return true;
    }

    internal void Fail(Purchase purchase, PurchaseFailureReason reason)
    {
        End(new(purchase, PurchaseStatus.Failure, reason));
        dispatcher.Dispatch(new PurchaseEvent(PurchaseEvent.FAILURE, purchase));
    }

    /// <summary>Grants a paid purchase. One that nobody waits for must have been handed to the inventory.</summary>
    /// <param name="confirm">Releases the store's order. It runs only if the grant is on disk.</param>
    /// <param name="lateSource">The source of the rewards if nobody is waiting.</param>
    internal PurchaseResult Deliver(Purchase purchase, PurchaseMetadata metadata, string lateSource, Action confirm)
    {
        Seller? seller = IsWaitingFor(purchase) ? _flight!.Seller : null;
        var source = seller == null ? lateSource : seller.Value.RewardSource ?? purchase.Source ?? lateSource;
        var result = new PurchaseResult(purchase, PurchaseStatus.Success)
        {
            Reward = purchase.CreateReward(source),
            Bonus = purchase.CreateBonus(source),
        };
        purchase.Metadata = metadata;
        rewards.Store(result.Reward);
        if (result.Bonus != null)
            rewards.Store(result.Bonus);
        Profile.AddPurchase(purchase, purchase.StoreID);
        if (seller != null)
        {
            Profile.SetHandled(purchase.Payload);
            Log.Guard(() => seller.Value.OnPaid?.Invoke(purchase));
        }
        Commit(purchase, confirm);

        End(result);
        dispatcher.Dispatch(new PurchaseEvent(PurchaseEvent.SUCCESS, purchase));
        if (purchase.IsWebStore || !string.IsNullOrEmpty(metadata.Receipt))
            tracker.Track(purchase);
        return result;
    }

    /// <summary>Confirms a transaction that was granted before. Returns <c>false</c> if it is new.</summary>
    internal bool TryConfirm(string? transactionID, Action confirm)
    {
        if (Profile.FindPayload(transactionID) is not { } payload)
            return false;

        // If the last run ended right after saving the profile, the inventory still lists the purchase as pending.
        var pending = inventory.FindPurchase(payload);
        if (pending != null)
            inventory.HandleRestoredPurchase(pending);
        Commit(pending, confirm);
        return true;
    }

    void Commit(Purchase? pending, Action confirm)
    {
        if (!profiles.IsActive || !profiles.Save())
            return;
        if (pending != null)
        {
            inventory.RemovePurchase(pending);
            if (!inventory.Save())
                return;
        }
        confirm();
    }

    sealed class Flight(Purchase purchase, Seller seller)
    {
        public Purchase Purchase => purchase;
        public Seller Seller => seller;
        public TaskCompletionSource<PurchaseResult> Result { get; } =
            new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
