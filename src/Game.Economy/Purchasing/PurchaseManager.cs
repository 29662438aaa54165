namespace Game.Economy.Purchasing;

/// <summary>Connects to the platform's store, answers questions about its products, and buys from it.</summary>
[Setup(Grant = [SetupID.Billing], Dependency = [SetupID.GDPR, SetupID.Profile, SetupID.Inventory])]
public sealed partial class PurchaseManager(
    IBilling billing,
    PurchasingSettings settings,
    PurchaseAccessPolicy policy,
    PurchaseCoordinator coordinator,
    InventoryManager inventory,
    PriceFormatter formatter,
    EventDispatcher dispatcher,
    IGameStateHolder states,
    IActionQueue queue,
    ISettings deviceSettings,
    Loop loop
) : ISetupable, ILateTick, IBillingListener
{
    public const string FAKE_KEY = "System.Purchase.FakeStore";
    public const string MOCK_KEY = "System.Purchase.MockBilling";

    /// <summary>While this is 0 and <see cref="Constants.Debug"/> is set, deliveries fail.</summary>
    public const string FAIL_KEY = "System.Purchase.FailPurchase";

    readonly ProductFetcher _fetcher = new(billing, settings, inventory);

    [Inject]
    readonly IRemoteConfigRepository _repository = null!;

    /// <summary>The products that the store has yet to confirm.</summary>
    IReadOnlyList<ProductDefinition>? _catalog;
    bool _isInitialized,
        _isAvailable;

    public ProductConfig ProductConfig => settings.Config;

    public async Task<bool> Setup()
    {
        var options = ChooseOptions();
        _catalog = [.. billing.Catalog.Where(product => !string.IsNullOrWhiteSpace(product.ID))];
        var lines = _catalog.Select(product => $"{product.Type}: {product.ID}\n");
        Log.Info($"[Purchase] Initialize with {_catalog.Count} products{string.Concat(lines)}");
        billing.Initialize(this, options);
        await loop.Until(() => _isInitialized);
        return _isAvailable;
    }

    public void LateTick(float dt)
    {
        if (_isAvailable)
            _fetcher.Update();
    }

    /// <summary>Makes the products known to the store, and returns whether that succeeded for all of them.</summary>
    public Task<bool> Fetch(IEnumerable<Product>? products) => _fetcher.Fetch(products ?? []);

    /// <summary>Returns the price text, or <c>null</c> while the store does not know the product.</summary>
    public string? GetPrice(IProduct? product) => formatter.Format(GetMetadata(product));

    public float GetUSDPrice(IProduct? product) => product?.USD ?? 0;

    /// <summary>Returns the price less a percentage, in hundredths of the store's currency.</summary>
    public int GetLocalizedPriceWithDiscount(IProduct? product, int discount)
    {
        var price = GetMetadata(product)?.LocalizedPrice ?? (decimal)GetUSDPrice(product);
        return (int)Math.Round(price * (100 - discount), MidpointRounding.AwayFromZero);
    }

    public string? GetIso(IProduct? product) => GetMetadata(product)?.IsoCurrencyCode;

    public string? GetLocalizationTitle(IProduct? product) => GetMetadata(product)?.LocalizedTitle;

    public string? GetLocalizationDescription(IProduct? product) => GetMetadata(product)?.LocalizedDescription;

    void IBillingListener.OnInitialized(IReadOnlyList<StoreProduct> products)
    {
        _fetcher.IsConnected = true;
        var known = products.Select(product => product.Definition.ID).ToList();
        Log.Info($"[Purchase] Initialized with {known.Count} products{string.Concat(known.Select(id => id + '\n'))}");
        var missing = _catalog?.Select(product => product.ID).Except(known).ToList();
        if (missing == null)
            Log.Error("[Purchase] Unable to load products: catalog is NULL!");
        else if (missing.Count > 0)
            Log.Error($"[Purchase] Unable to load products:\n{string.Join('\n', missing)}");
        else
        {
            _catalog = null;
            _isAvailable = true;
        }
        _isInitialized = true;
        dispatcher.Dispatch(new PurchaseEvent(PurchaseEvent.READY));
    }

    void IBillingListener.OnInitializeFailed(BillingError error)
    {
        Log.Warning($"[Purchase] Billing failed to initialize - {error.Reason} {error.Message}".TrimEnd());
        _isAvailable = false;
        _isInitialized = true;
    }

    ProductMetadata? GetMetadata(IProduct? product) => _fetcher.Find(product)?.Metadata;

    BillingOptions ChooseOptions()
    {
        var platform = billing.Platform;
        var isFake = Constants.Admin && (deviceSettings.GetInt(FAKE_KEY) == 1 || platform == Device.WEB);
        if (isFake)
            Log.Warning("[Purchase] Setup Fake Store!");
        var isMock = platform == Device.WSA && deviceSettings.GetInt(MOCK_KEY) == 1;
        if (isMock)
            Log.Warning("[Purchase] Setup Mock Billing for WSA!");
        var store = platform switch
        {
            Device.IOS => BillingStore.AppleAppStore,
            Device.ANDROID => BillingStore.GooglePlay,
            Device.AMAZON => BillingStore.AmazonAppStore,
            Device.WSA => BillingStore.WindowsStore,
            _ => BillingStore.Simulated,
        };
        return new(store, isFake, isMock);
    }

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate() => settings.Refresh(_repository);
}
