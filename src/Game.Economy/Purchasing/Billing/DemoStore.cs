using System.Globalization;
using Game.Economy.WebStore;
using Newtonsoft.Json;

namespace Game.Economy.Purchasing;

/// <summary>
/// A store that takes no money and issues no receipts. It keeps each order on disk until the game confirms it. Once
/// the web store has an address, it only supplies prices.
/// </summary>
sealed class DemoStore(
    PurchasingSettings settings,
    WebStoreProvider webStore,
    ILocalizationManager texts,
    WindowManager windows,
    Loop loop
) : IBilling
{
    public const string FileName = "DemoStore.json";

    /// <summary>Longer than the waiting screen insists on.</summary>
    public const float DelaySeconds = 45;

    List<Order> _orders = [];
    IBillingListener _listener = null!;

    /// <summary>What happens to the orders that the player accepts.</summary>
    public DemoOutcome Outcome { get; set; }

    public IReadOnlyList<ProductDefinition> Catalog =>
        [
            .. settings.Config.Products.Select(p => new ProductDefinition(settings.ConvertToStoreID(p.ID), p.USD)),
            new(settings.ConvertToStoreID(settings.TestIAP)),
        ];

    bool IsSelling => webStore.Address == null;

    public void Initialize(IBillingListener listener, BillingOptions options)
    {
        _listener = listener;
        _orders = SavedDocument.Load<Document>(FileName, "[DemoStore]", saved => saved.IsValid)?.Orders ?? [];
        listener.OnInitialized([.. Catalog.Select(Find)]);
        foreach (var order in _orders.ToArray())
            Deliver(order);
    }

    public StoreProduct Find(ProductDefinition product)
    {
        var price = Math.Round((decimal)product.USD, 2);
        var text = "$" + price.ToString("N2", CultureInfo.InvariantCulture);
        return new(
            product,
            new(
                AxonTracking.USD,
                IsSelling ? texts.Localize("purchase.demo.price", text) : text,
                price,
                texts.Localize("purchase.product.title"),
                texts.Localize("purchase.product.description")
            )
        );
    }

    public Task<BillingError?> Fetch(IReadOnlyList<ProductDefinition> products) => Task.FromResult<BillingError?>(null);

    public void InitiatePurchase(ProductDefinition product)
    {
        if (IsSelling)
            Sell(product).Forget();
        else
            _listener.OnPurchaseFailed(product.ID, PurchaseFailureReason.PurchasingUnavailable);
    }

    public void Confirm(StoreOrder order)
    {
        if (_orders.RemoveAll(kept => kept.TransactionID == order.TransactionID) > 0)
            Save();
    }

    async Task Sell(ProductDefinition product)
    {
        var dialog = windows.Show(new DemoStoreWindowModel(Find(product)));

        // A dialog that is destroyed with its scene must be answered too.
        await Task.WhenAny(dialog.HideCompletion.AsTask());
        if (!dialog.IsAccepted || Outcome == DemoOutcome.Decline)
        {
            var reason = dialog.IsAccepted
                ? PurchaseFailureReason.PaymentDeclined
                : PurchaseFailureReason.UserCancelled;
            _listener.OnPurchaseFailed(product.ID, reason);
            return;
        }
        var order = new Order($"demo-{Guid.NewGuid():N}", product.ID, product.USD);
        _orders.Add(order);
        if (!Save())
        {
            _orders.Remove(order);
            _listener.OnPurchaseFailed(product.ID, PurchaseFailureReason.Unknown, "The order cannot be saved");
            return;
        }
        if (Outcome == DemoOutcome.Delay)
            await loop.DelayUnscaled(DelaySeconds);
        Deliver(order);
    }

    void Deliver(Order order) =>
        Log.Guard(() => _listener.ProcessPurchase(new(Find(new(order.ProductID, order.USD)), order.TransactionID)));

    bool Save() => Persistence.Save(FileName, Json.Serialize(new Document(_orders)));

    sealed record Order(string TransactionID, string ProductID, float USD);

    sealed record Document(List<Order> Orders)
    {
        [JsonIgnore]
        public bool IsValid =>
            Orders?.TrueForAll(order =>
                order is { TransactionID.Length: > 0, ProductID.Length: > 0 } && float.IsFinite(order.USD)
            ) == true;
    }
}

enum DemoOutcome
{
    Deliver,
    Decline,
    Delay,
}
