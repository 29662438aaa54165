using Engine.Graphics;
using Game.Bank;
using Game.Economy.Bank;
using Game.Economy.Purchasing;
using Game.Economy.WebStore;
using Game.Items;
using Game.Tutorials.UI;
using Xunit;

namespace Game.Economy.Tests.WebStore;

public sealed class WebStoreTests : IDisposable
{
    readonly WebSessions _sessions = [];
    readonly Installation _game;
    LoopbackServer _server = null!;
    string _provider = Server.Aghanim;

    public WebStoreTests() => _game = new(Install);

    AghanimStoreController Store => _game.Host.Get<AghanimStoreController>();

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData(Server.Aghanim)]
    [InlineData(Server.AppCharge)]
    public void The_first_purchase_asks_how_to_pay_and_brings_discount_bonus_and_checkbox(string provider)
    {
        _provider = provider;
        var player = _game.StartAtHome();
        var host = player.Host;
        var coins = player.Coins;
        player.OpenShop();
        Assert.Empty(host.FindAll<PaymentVariantsCheckbox>());
        player.Buy("coins_3");
        player.WaitFor<PaymentVariantsWindow>();
        host.Click("$4.49");
        host.Until(() => _game.Device.Platform.OpenedUrls.Count == 1);
        var body = _server.Calls[0].Body;
        Assert.StartsWith(
            """{"priceDetails":{"price":449,"currency":"USD"},"offer":{"sku":"game.loopline.coins_3",""",
            body
        );
        Assert.Contains("\"email\":null,\"app_version\":", body);
        Assert.Contains("\"statistics\":{\"usd_price\":499,", body);

        Return("s1", "COMPLETED");
        player.Collect();
        player.Collect("Collect");
        Assert.Equal(coins + 1800 + 250, player.Coins);
        Assert.Empty(_sessions);
        Assert.Empty(player.Payments.DischargedPaylogs);
        Assert.Equal(provider, Assert.Single(host.Events("payments_client"))["purchase_platform"]);
        Assert.Single(host.Events("bank_external_payment_open"));

        var price = host.Find<PurchasingPriceView>(view =>
            view.Object.FindInParents<BankItemView>() == player.Entry("coins_3")
        );
        Assert.Equal(
            ("web_bonus", "$4.74"),
            (price.PaymentTypeState.State, Store.GetPrice(player.Product("game.loopline.coins_3")))
        );
        host.Find<BankFrame>().Scroll.Offset = 0;
        host.Step(2);
        host.Click(host.Find<Toggle>());
        Assert.Equal("inapp", price.PaymentTypeState.State);
        Assert.Equal(PurchaseFailureReason.PurchasingUnavailable, player.Finish(player.Order()).Reason);
    }

    [Fact]
    public void The_next_visit_home_after_the_first_purchase_explains_the_checkbox_once()
    {
        var player = _game.StartAtHome();
        var host = player.Host;
        var purchase = Open();
        Return("s1", "COMPLETED");
        player.Finish(purchase);
        player.GoHome();
        host.Until(() => host.FindAll<MetaTutorialNotice>().Count == 1);
        host.Step(60);
        host.Click(host.Find<Toggle>());
        Assert.Equal(PaymentType.Store, host.Get<PaymentLinksManager>().PaymentType);

        host.Click(host.Canvas);
        host.Until(() => host.FindAll<TutorialVeil>().Count == 0);
        Assert.False(host.Get<UITutorialLocker>().Locked);
        Assert.Equal("hard_payments_link_02", host.Events("tutorial").Last()["step"]);
        player.GoHome();
        host.Step(120);
        Assert.Empty(host.FindAll<BankWindow>());
    }

    [Fact]
    public void The_checkbox_shows_a_choice_that_was_made_offline()
    {
        var player = _game.StartAtHome();
        var host = player.Host;
        player.Get<IProfileManager>().Get<PaymentLinksProfile>().PaymentType = PaymentType.Store;
        player.Get<PaymentLinksManager>().SetPaymentType(PaymentType.Store, notify: false);
        player.OpenShop();
        Assert.False(host.Find<Toggle>().IsOn);

        _game.Device.Platform.IsNetworkReachable = false;
        player.Buy("coins_3");
        player.WaitFor<PaymentVariantsWindow>();
        host.Click("$4.49");
        player.WaitForNo<PaymentVariantsWindow>();
        Assert.True(host.Find<Toggle>().IsOn);
    }

    [Fact]
    public void A_late_payment_takes_the_fallback_and_leaves_the_next_purchase_waiting()
    {
        var player = _game.StartAtHome();
        var coins = player.Coins;
        var first = Open();
        Return("s1", "PENDING");
        Assert.Equal(PurchaseStatus.Failure, player.Finish(first).Status);
        player.WaitForNo<TimeoutScreen>();

        var second = Open("game.loopline.coins_2");
        Assert.Equal(PurchaseFailureReason.ExistingPurchasePending, player.Finish(Buy()).Reason);
        _sessions["s2"] = "PROCESSING";
        Return("s1", "COMPLETED");
        player.Collect();
        player.Collect("Collect");
        Assert.Equal(coins + 350, player.Coins);
        Assert.False(second.IsCompleted);

        Return("s2", "CANCELLED");
        Assert.Equal(PurchaseStatus.Failure, player.Finish(second).Status);
        _game.Host.Step(10);
        Assert.Equal((coins + 350, 1, 0), (player.Worth, player.Payments.PaymentCNT, _sessions.Count));
    }

    [Theory]
    [InlineData(400, "no")]
    [InlineData(200, "<html>")]
    [InlineData(200, """{"url": "https://pay.example/1"}""")]
    [InlineData(200, """{"purchaseId": "s1", "url": "file:///etc/passwd"}""")]
    [InlineData(200, """{"purchaseId": "s1", "url": "http://pay.example/1"}""")]
    public void An_unusable_session_fails_the_purchase_and_opens_nothing(int code, string reply)
    {
        var player = _game.StartAtHome();
        if (code == 200)
            _game.Host.Expect("Can't parse PaymentLinksCreateSessionResponse");
        _server.Fail = _ => Reply.Text(reply, code);
        Assert.Equal(PurchaseStatus.Failure, player.Finish(Buy()).Status);
        Assert.Empty(_game.Device.Platform.OpenedUrls);
        Assert.Empty(player.Payments.DischargedPaylogs);
    }

    [Fact]
    public void Silent_garbled_and_refusing_servers_neither_lose_nor_repeat_a_payment()
    {
        var player = _game.StartAtHome();
        var worth = player.Worth;
        var order = Open();
        _server.IsPaused = true;
        Return("s1", "COMPLETED");
        _game.Host.Step(31 * 60);
        _server.IsPaused = false;
        _game.Host.Until(() => _game.Host.Lines.Exists(line => line.Contains("need reattempt")));
        _server.Fail = _ => Reply.Text("{}");
        Return("s1", "COMPLETED");
        Assert.False(order.IsCompleted);

        _server.Fail = call => call.Uri.AbsolutePath.EndsWith("discharge") ? Reply.Text("no", 400) : null;
        Return("s1", "COMPLETED");
        Assert.Equal(PurchaseStatus.Success, player.Finish(order).Status);
        Assert.Equal(InappPurchaseStatus.Applied, Assert.Single(player.Payments.DischargedPaylogs).Status);

        player = _game.Start();
        _game.Host.Until(() => _sessions.Count == 0);
        Assert.Equal("/session/discharge", Assert.Single(_server.Calls).Uri.AbsolutePath);
        Assert.Equal((worth + 350, 1), (player.Worth, player.Payments.PaymentCNT));
    }

    [Fact]
    public void A_kill_after_any_write_or_request_pays_a_paid_session_once_and_an_unpaid_one_never()
    {
        var player = _game.StartAtHome();
        var worth = player.Worth;
        Task<PurchaseResult> order = null!;
        var unpaid = _game.RecordWrites(() => order = Open());
        var atPayment = _game.Files;
        var paid = _game.RecordWrites(() =>
        {
            Return("s1", "COMPLETED");
            player.Finish(order);
        });
        Assert.True(unpaid.Count >= 2 && paid.Count >= 3);
        unpaid.ForEach(files => Check(files, "PENDING", 0));
        foreach (var files in paid.SkipLast(1).Prepend(atPayment))
            Check(files, "COMPLETED", 1);

        // The provider forgets a session only after the grant is on disk.
        Check(paid[^2], null, 1);
        Check(paid[^1], null, 1);

        void Check(Dictionary<string, byte[]> files, string? status, int count)
        {
            _game.Files = files;
            _sessions.Clear();
            if (status != null)
                _sessions["s1"] = status;
            _game.Start().Host.Step(20);
            Assert.Equal((worth + 350 * count, count), (_game.Player.Worth, _game.Player.Payments.Paylogs.Count));
            Assert.Equal(1 - count, _sessions.Count);
        }
    }

    [Fact]
    public void Only_the_chosen_providers_address_opens_the_web_store()
    {
        var player = _game.StartAtHome();
        var servers = _game.Host.Get<ServerConfig>();
        servers.SetAddress(Server.AppCharge, _server.Address);
        servers.SetAddress(Server.Aghanim, "");
        var price = _game.Host.Get<PurchaseProxy>().GetPrice(player.Product(), out var benefit);
        Assert.Equal(("Demo $0.99", "", false), (price, benefit, Store.IsAvailable));
    }

    void Install(DependencyContainer project)
    {
        _server?.Dispose();
        _server = new(_sessions.Answer);
        _server.Install(project, _provider);
        if (_provider == Server.Aghanim)
            return;
        var config = new AghanimStoreConfig
        {
            Requirements = [new RequirementPaymentCNT { Value = -1 }],
            DefaultConvertRewardItem = GameItems.Coins,
        };
        project.Bind(new AghanimStoreSettings(config)).OnlyFor<WebStoreProvider>();
    }

    Task<PurchaseResult> Buy(string id = Shopper.SmallPack) => Store.Purchase("bank", _game.Player.Product(id), new());

    /// <summary>Starts a purchase and waits for its payment page.</summary>
    Task<PurchaseResult> Open(string id = Shopper.SmallPack)
    {
        var pages = _game.Device.Platform.OpenedUrls;
        var count = pages.Count;
        var order = Buy(id);
        _game.Host.Until(() => pages.Count > count);
        _game.Player.WaitFor<TimeoutScreen>();
        return order;
    }

    /// <summary>Comes back from the browser with a session in this status.</summary>
    void Return(string id, string status)
    {
        _sessions[id] = status;
        _game.Host.Loop.Raise(ApplicationEvent.Unfocus);
        _game.Host.Loop.Raise(ApplicationEvent.Focus);
        _game.Host.Step(10);
    }
}
