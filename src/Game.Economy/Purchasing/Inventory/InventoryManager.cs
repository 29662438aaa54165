namespace Game.Economy.Purchasing;

/// <summary>Remembers unfinished purchases, so that one which arrives late still reaches its seller.</summary>
[Setup(Grant = [SetupID.Inventory])]
public sealed class InventoryManager(
    IProfileManager profiles,
    RewardManager rewards,
    IGameStateHolder states,
    PurchasingSettings settings
) : ISetupable, ILateTick
{
    public const string INVENTORY_FILE = "Inventory.json";
    public const int PURCHASE_LIMIT = 100;

    /// <summary>How long a delivered purchase waits for its seller.</summary>
    public const long UnhandledDays = 90;

    readonly List<IInventoryHandler> _handlers = [];
    bool _isDirty;

    public bool IsReady { get; private set; }

    internal Inventory Inventory { get; private set; } = new();

    PaymentProfile Profile => profiles.Get<PaymentProfile>();

    public Task<bool> Setup()
    {
        var early = Inventory.Products;
        Inventory = SavedDocument.Load<Inventory>(INVENTORY_FILE, "[Inventory]", saved => saved.IsValid) ?? new();
        early.ToList().ForEach(AddProduct);
        IsReady = true;
        ProcessUnhandled();
        Log.Info($"[Inventory] {Inventory}");
        return Task.FromResult(true);
    }

    public void LateTick(float dt)
    {
        if (_isDirty && IsReady && profiles.IsActive)
            Save();
    }

    public void AddProduct(Product product)
    {
        var index = Inventory.Products.FindIndex(known => known.ID == product.ID);
        if (index < 0)
            Inventory.Products.Add(product);
        else
            Inventory.Products[index] = product;
        _isDirty = true;
    }

    public void AddPurchase(Purchase purchase)
    {
        Log.Info($"[Inventory] Persist purchase: {purchase.Product.ID}");
        Inventory.Purchases.Add(purchase.Clone());
        Inventory.Purchases.RemoveRange(0, Math.Max(0, Inventory.Purchases.Count - PURCHASE_LIMIT));
        _isDirty = true;
    }

    public void RemovePurchase(Purchase purchase)
    {
        Inventory.Purchases.RemoveAll(pending => pending.Payload == purchase.Payload);
        _isDirty = true;
    }

    /// <summary>Hands a delivery that nobody waits for to its seller and stores its reward.</summary>
    /// <exception cref="InvalidOperationException">The product is unknown.</exception>
    public Purchase ProcessPurchase(string productID, PaymentStoreId store)
    {
        Log.Info($"[Inventory] Lookup purchase: {productID}");
        var purchase = GetPurchase(productID, store) ?? CreatePurchase(productID, store);
        HandleRestoredPurchase(purchase);
        rewards.Store(purchase.CreateReward(purchase.Source ?? PurchaseCategory.INVENTORY));
        return purchase;
    }

    /// <summary>Hands a purchase to its seller without storing its reward.</summary>
    public void HandleRestoredPurchase(Purchase purchase)
    {
        _isDirty = true;
        if (string.IsNullOrEmpty(purchase.Source) || Offer(purchase, _handlers))
            return;
        if (Inventory.Unhandled.Exists(other => other.Payload == purchase.Payload))
            return;
        Log.Info($"[Inventory] Persist unhandled purchase: {purchase.Product.ID}");
        Inventory.Unhandled.Add(purchase);
    }

    /// <summary>Registers a seller and offers it the purchases that are waiting for it.</summary>
    public void AddHandler(IInventoryHandler handler)
    {
        if (_handlers.Contains(handler))
            return;
        _handlers.Insert(_handlers.FindLastIndex(other => other.Priority <= handler.Priority) + 1, handler);
        if (!IsReady)
            Log.Warning("[Inventory] Handler race condition - inventory is NULL!");
        else if (profiles.IsActive)
            ProcessUnhandled([handler]);
    }

    public void RemoveHandler(IInventoryHandler handler) => _handlers.Remove(handler);

    /// <summary>Writes the document now and returns whether it reached the disk.</summary>
    internal bool Save()
    {
        _isDirty = false;
        return Persistence.Save(INVENTORY_FILE, Json.Serialize(Inventory));
    }

    internal Purchase? FindPurchase(string payload) => Inventory.Purchases.Find(pending => pending.Payload == payload);

    /// <summary>Skips the records of other stores and of paid purchases, whose payloads must not be used twice.</summary>
    Purchase? GetPurchase(string productID, PaymentStoreId store) =>
        Inventory.Purchases.FindLast(pending =>
            pending.Product.ID == productID && pending.StoreID == store && !Profile.IsPaid(pending.Payload)
        );

    Purchase CreatePurchase(string productID, PaymentStoreId store)
    {
        Log.Info($"[Inventory] Create purchase: {productID}");
        var product = Inventory.Products.Find(known => known.ID == productID)
            ?? settings.Config.Get(productID)
            ?? throw new InvalidOperationException(
                $"[Inventory] Can't create inventory purchase - unknown product id: {productID}"
            );
        var statistic = new PurchaseStatistic
        {
            Category = PurchaseCategory.INVENTORY,
            Item = "unknown",
            Screen = states.CurrState?.FullName?.ToLowerInvariant(),
        };
        return new(null, product, statistic, store);
    }

    /// <summary>The acceptance is recorded in the profile, so that it is saved together with the seller's state.</summary>
    bool Offer(Purchase purchase, IEnumerable<IInventoryHandler> handlers)
    {
        if (Profile.IsHandled(purchase.Payload))
            return true;
        if (!handlers.Where(handler => handler.ID == purchase.Source).ToList().Exists(h => h.Handle(purchase)))
            return false;
        Profile.SetHandled(purchase.Payload);
        return true;
    }

    // The document and the profile load in either order, and the profile carries the clock's offset.
    [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
    void ProcessUnhandled()
    {
        if (!IsReady || !profiles.IsActive)
            return;
        RemoveStale();
        ProcessUnhandled(_handlers);
    }

    void ProcessUnhandled(IReadOnlyList<IInventoryHandler> handlers)
    {
        foreach (var purchase in Inventory.Unhandled.ToArray())
        {
            if (!Offer(purchase, handlers) || !profiles.Save())
                continue;
            Log.Info($"[Inventory] Process unhandled purchase: {purchase.Product.ID}");
            Inventory.Unhandled.Remove(purchase);
            _isDirty = true;
        }
    }

    void RemoveStale()
    {
        var oldest = TimeMachine.NowUnixMilliseconds() - UnhandledDays * TimeMachine.DAY_IN_MS;
        foreach (var purchase in Inventory.Unhandled.Where(purchase => purchase.Timestamp < oldest).Reverse().ToArray())
        {
            Log.Error($"[Inventory] Validate - remove stale unhandled purchase: {purchase}");
            Inventory.Unhandled.Remove(purchase);
            _isDirty = true;
        }
    }
}
