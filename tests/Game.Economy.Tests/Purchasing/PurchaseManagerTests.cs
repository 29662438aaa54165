using Game.Bank;
using Game.Economy.Purchasing;
using Xunit;

namespace Game.Economy.Tests.Purchasing;

public sealed class PurchaseManagerTests : IDisposable
{
    readonly PhoneStore _store = new();
    readonly Installation _game;

    /// <summary>Empty, because campaigns ask the store for products of their own.</summary>
    readonly TestCalendar _calendar = new(DateTime.UnixEpoch);

    public PurchaseManagerTests() =>
        _game = new(project =>
        {
            _calendar.Install(project);
            project.Bind(_store, typeof(IBilling)).OnlyFor<PurchaseManager>();
        });

    PurchaseManager Manager => _game.Host.Get<PurchaseManager>();

    public void Dispose()
    {
        using (_calendar)
            _game.Dispose();
    }

    [Fact]
    public void A_failure_while_the_player_authenticates_is_dropped_if_the_order_arrives()
    {
        var player = _game.StartAtHome();
        var order = player.Order();
        _store.Listener.OnPurchaseFailed(Shopper.SmallPack, PurchaseFailureReason.Unknown);
        _game.Host.Step(60);
        _store.Deliver("t1");
        _game.Host.Step(31 * 60);
        Assert.Equal(PurchaseStatus.Success, player.Finish(order).Status);
        var payment = Assert.Single(_game.Host.Events("payments_client"));
        Assert.Equal(
            ("EUR", "109", "99", "MetaState"),
            (payment["currency"], payment["price"], payment["usd_price"], payment["screen"])
        );

        order = player.Order();
        _store.Listener.OnPurchaseFailed(Shopper.SmallPack, PurchaseFailureReason.Unknown);
        _game.Host.Step(29 * 60);
        Assert.False(order.IsCompleted);
        Assert.Equal(PurchaseStatus.Failure, player.Finish(order).Status);
    }

    [Fact]
    public void A_failed_save_confirms_nothing_and_a_repeated_delivery_is_only_confirmed()
    {
        var player = _game.StartAtHome();
        var worth = player.Worth;
        _game.Host.Tolerate("[Persistence]");
        var order = player.Order();
        _game.IsDiskFull = true;
        _store.Deliver("t1");
        player.Finish(order);
        Assert.Empty(_store.Confirmed);

        _game.IsDiskFull = false;
        _store.Deliver("t1");
        Assert.Equal(["t1"], _store.Confirmed);
        Assert.Equal((worth + 300, 1), (player.Worth, player.Payments.PaymentCNT));
        Assert.Empty(player.Inventory.Inventory.Purchases);
    }

    [Fact]
    public async Task One_purchase_is_in_flight_and_another_products_order_does_not_end_it()
    {
        var player = _game.StartAtHome();
        var worth = player.Worth;
        var first = player.Order();
        var second = player.Order();
        Assert.True(second.IsFaulted);
        Assert.Contains(
            "Already in progress",
            (await Assert.ThrowsAsync<InvalidOperationException>(() => second)).Message
        );

        _game.Host.Expect("Store Specific ProductID mismatch");
        _store.Deliver("t1", "game.loopline.coins_2");
        _game.Host.Step(5);
        Assert.False(first.IsCompleted);
        _store.Deliver("t2");
        Assert.Equal("t2", player.Finish(first).Purchase.Metadata!.TransactionID);
        Assert.Equal(worth + 1300, player.Worth);
    }

    [Fact]
    public void Unknown_products_are_fetched_in_one_batch_and_again_after_ten_minutes()
    {
        _game.Start();
        var product = new Product("extra", 4.99f, 0, new());
        Assert.Null(Manager.GetPrice(product));
        _store.FetchError = new("Offline");
        Task<bool>[] callers = [Manager.Fetch([product]), Manager.Fetch([product])];
        _game.Host.Step(5);
        Assert.All(callers, caller => Assert.False(_game.Player.Finish(caller)));
        Assert.Equal(["extra"], _store.Batches);

        _store.FetchError = null;
        _game.Wait(TimeSpan.FromMinutes(11));
        _game.Host.Step(5);
        Assert.Equal(["extra", "extra"], _store.Batches);
        Assert.Equal("1,09 €", Manager.GetPrice(product));
        Assert.Equal("extra", Assert.Single(_game.Player.Inventory.Inventory.Products).ID);
    }

    [Fact]
    public void A_product_that_the_store_lacks_leaves_billing_unavailable()
    {
        _store.Known.Clear();
        var player = _game.Start("Unable to load products");
        Assert.Contains("Billing is not initialized", player.Order().Exception!.Message);
    }

    sealed class PhoneStore : IBilling
    {
        public string Platform => Device.IOS;
        public IReadOnlyList<ProductDefinition> Catalog => [new(Shopper.SmallPack)];
        public IBillingListener Listener { get; private set; } = null!;
        public HashSet<string> Known { get; } = [Shopper.SmallPack, "game.loopline.coins_2"];
        public List<string> Batches { get; } = [];
        public List<string?> Confirmed { get; } = [];
        public BillingError? FetchError { get; set; }

        public void Initialize(IBillingListener listener, BillingOptions options)
        {
            Listener = listener;
            listener.OnInitialized([.. Known.Select(id => Find(new(id))!)]);
        }

        public StoreProduct? Find(ProductDefinition product) =>
            Known.Contains(product.ID) ? new(product, new("EUR", "1,09 €", 1.09m)) : null;

        public Task<BillingError?> Fetch(IReadOnlyList<ProductDefinition> products)
        {
            Batches.Add(string.Join(' ', products.Select(product => product.ID)));
            if (FetchError == null)
                Known.UnionWith(products.Select(product => product.ID));
            return Task.FromResult(FetchError);
        }

        public void InitiatePurchase(ProductDefinition product) { }

        public void Confirm(StoreOrder order) => Confirmed.Add(order.TransactionID);

        public void Deliver(string transactionID, string id = Shopper.SmallPack) =>
            Listener.ProcessPurchase(new(Find(new(id))!, transactionID, "receipt"));
    }
}
