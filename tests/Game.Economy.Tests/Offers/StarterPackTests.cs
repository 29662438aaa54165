using Game.Badges;
using Game.Core.UI;
using Game.Economy.Offers;
using Game.Economy.Purchasing;
using Game.Economy.Tests.WebStore;
using Game.Economy.WebStore;
using Kernel.Level;
using Xunit;

namespace Game.Economy.Tests.Offers;

public sealed class StarterPackTests : OfferTest
{
    const string Name = "StarterPack",
        ProductID = "starter_pack";
    const int Coins = 1500;

    readonly WebSessions _sessions = [];
    LoopbackServer? _server;
    bool _hasWebStore;

    [Fact]
    public void It_opens_once_is_bought_and_never_returns()
    {
        Start(25, Name);
        Assert.Empty(Records);
        Player.SkipTo(26);
        Player.GoHome();
        Dismiss<OfferWindow>();
        Player.GoHome();
        Restart();
        Assert.False(IsAnyWindowShown);
        Assert.Empty(Host.FindAll<OfferWidget>());

        var coins = Player.Coins;
        Offer.Display("Bank");
        Await<OfferWindow>();
        Buy(ProductID);
        Pay();
        Player.Collect();
        Assert.Equal(coins + Coins, Player.Coins);
        Assert.Equal(
            ["offer_display", "offer_purchase", "offer_purchase_success", "offer_fulfill"],
            Host.EventNames("offer_")
        );
        var success = Host.Events("offer_purchase_success").Single();
        Assert.Equal(("StarterPack_1", "Bank"), (success["offer_id"], success["source"]));

        Game.Wait(TimeSpan.FromDays(400));
        Restart();
        Player.GoHome();
        Host.Step(30);
        Assert.Equal(OfferStatus.Success, Assert.Single(Records).Status);
    }

    [Fact]
    public void Its_time_runs_out_under_the_open_window_and_it_is_disposed_after_it()
    {
        Start(26, Name);
        Await<OfferWindow>();
        var offer = Offer;
        Jump(TimeSpan.FromDays(4));
        Assert.Equal((OfferStatus.Timeout, false), (offer.Status, offer.IsDispose));
        Assert.Equal(offer.Record.ProduceTimestamp + 3 * 86_400, offer.Record.FulfillTimestamp);
        Dismiss<OfferWindow>();
        Assert.True(offer.IsDispose);
        Assert.Empty(Host.FindAll<OfferWidget>());
    }

    [Fact]
    public void The_shop_announces_and_sells_it()
    {
        Start(26, Name);
        Dismiss<OfferWindow>();
        var badges = Host.Get<BadgeDisplayManager>();
        var (offer, coins) = (Offer, Player.Coins);
        Assert.True(badges.HasNotify(ProductID));
        Player.OpenShop();
        Assert.True(offer.Mutex && offer.Record.SeenInBank);
        Player.Buy(ProductID);
        Pay();
        Player.Collect();
        Assert.Equal((coins + Coins, OfferStatus.Success), (Player.Coins, offer.Status));
        Assert.Empty(Host.FindAll<BankOfferItemView>());
        Assert.True(offer.IsDispose);
        Assert.False(badges.HasNotify(ProductID));
    }

    [Fact]
    public void A_delayed_order_takes_it_out_of_the_open_shop()
    {
        Start(26, Name);
        Dismiss<OfferWindow>();
        var worth = Player.Worth;
        Player.OpenShop();
        Player.Buy(ProductID);
        PayAndStopWaiting();
        Assert.Single(Host.FindAll<BankOfferItemView>());
        Host.Until(() => Player.Worth == worth + Coins, 1200);
        Host.Step(30);
        Assert.Empty(Host.FindAll<BankOfferItemView>());
    }

    [Fact]
    public void Its_teaser_sells_it_in_the_lose_window()
    {
        Start(26, Name);
        Dismiss<OfferWindow>();
        var coins = Player.Coins;
        Host.Get<WindowManager>().Show(LoseWindow());
        Await<LoseScreen>();
        Assert.Single(Host.Events("offer_display"), shown => shown["source"] == "LoseScreen");
        Buy(ProductID);
        Await<DemoStoreWindow>();
        Assert.StartsWith("Starter Treasure\n1,500\n×2\n×2\n×2\n1h", Player.Read<DemoStoreWindow>());
        Pay();
        Player.Collect();
        Assert.Equal(coins + Coins, Player.Coins);
        Assert.Empty(Host.FindAll<OfferTeaserView>());
    }

    [Fact]
    public void An_offer_that_ends_for_good_while_it_is_shown_no_longer_takes_clicks()
    {
        Start(26, Name);
        Await<OfferWindow>();
        Assert.Equal(OfferStateType.Normal, Host.Find<OfferPriceButton>().State);
        Offer.Fulfill(OfferStatus.Success, "test");
        Host.Step(5);
        Assert.Equal(OfferStateType.Unavailable, Host.Find<OfferPriceButton>().State);
    }

    [Fact]
    public void Two_teasers_of_one_offer_both_show_in_one_slot()
    {
        const string Teaser = """{"RootId": "lose_teasers", "Prefab": "OfferTeaserView" """;
        Calendar.SetParameters(
            $$$"""
            {"offer_StarterPack_visual": {"__type": "OfferVisual", "Components": [
                {"__type": "SimpleTeaserOfferVisual", "Injections": [{{{Teaser}}} }, {{{Teaser}}}, "NeverReject": true}]}]}}
            """
        );
        Start(26, Name);
        Host.Get<WindowManager>().Show(LoseWindow());
        Await<LoseScreen>();
        Assert.Equal(2, Host.FindAll<OfferTeaserView>().Count);
        Host.Until(() => Host.Find<InfiniteScroll>().ActiveElement == 1, 400);
        Jump(TimeSpan.FromDays(4));
        Assert.Single(Host.FindAll<OfferTeaserView>());
    }

    [Fact]
    public void Buying_it_in_the_last_chance_stops_the_countdown()
    {
        Start(26, Name);
        Dismiss<OfferWindow>();
        Jump(TimeSpan.FromHours(2));
        Player.EnterLevel();
        Player.Level.ChangeLockedState(LockedValue.LoseHard, withNotifier: true);
        Host.Until(() => Host.FindAll<PreLoseOfferTooltipView>().Count == 1);
        Host.Step(30);
        Buy(ProductID);
        Await<OfferWindow>();
        Host.Step(900);
        Host.Click(Host.Find<OfferProductHeroView>().Button);
        Pay();
        Player.Collect();
        Host.Step(900);
        Assert.Single(Host.FindAll<LastChanceTooltipContent>());
        Assert.Empty(Host.FindAll<PreLoseOfferTooltipView>());
        Assert.False(IsAnyWindowShown);
    }

    [Fact]
    public void A_kill_at_any_step_in_the_demo_store_pays_once()
    {
        Start(26, Name);
        Await<OfferWindow>();
        var worth = Player.Worth;
        Buy(ProductID);
        PayAndKillAfterEveryWrite(isPaid => AssertBought(worth, isPaid));
    }

    [Fact]
    public void A_kill_at_any_step_in_the_web_store_pays_once_with_the_bonus()
    {
        _hasWebStore = true;
        Start(26, Name);
        Await<OfferWindow>();
        var worth = Player.Worth;
        Buy(ProductID);
        Await<PaymentVariantsWindow>();
        Host.Click("$1.79");
        Host.Until(() => Game.Device.Platform.OpenedUrls.Count == 1);
        Player.WaitFor<TimeoutScreen>();
        var states = Game.RecordWrites(() =>
        {
            _sessions["s1"] = "COMPLETED";
            Host.Loop.Raise(ApplicationEvent.Unfocus);
            Host.Loop.Raise(ApplicationEvent.Focus);
            Player.WaitFor<RewardScreen>();
        });
        var bonus = Player.Worth - worth - Coins;
        Assert.True(bonus > 0);
        foreach (var files in states)
        {
            Game.Files = files;
            _sessions["s1"] = "COMPLETED";
            Restart();
            AssertBought(worth + bonus, true);
        }
    }

    [Fact]
    public void A_delayed_order_reaches_the_offer_after_the_player_stopped_waiting()
    {
        Start(26, Name);
        Await<OfferWindow>();
        var worth = Player.Worth;
        Buy(ProductID);
        PayAndStopWaiting();
        AssertBought(worth, false);
        Host.Until(() => Records[0].IsFulfill, 1200);
        AssertBought(worth, true);
    }

    public override void Dispose()
    {
        base.Dispose();
        _server?.Dispose();
    }

    protected override void Install(DependencyContainer project)
    {
        if (!_hasWebStore)
            return;
        _server?.Dispose();
        _server = new(_sessions.Answer);
        _server.Install(project, Server.Aghanim);
    }

    LoseWindowModel LoseWindow() =>
        new(
            25,
            new(Items.GameItems.Coins, 100),
            LoseReasonType.HardLock,
            default,
            [.. Host.Get<LoseScreenTeaserProvider>().GetInjections(LoseRoots.Modules)]
        );

    void AssertBought(int worthBefore, bool isBought)
    {
        Assert.Equal(worthBefore + (isBought ? Coins : 0), Player.Worth);
        Assert.Equal(isBought ? [ProductID] : [], Assert.Single(Records).Purchases);
        Assert.Equal(isBought ? OfferStatus.Success : OfferStatus.Initial, Records[0].Status);
    }
}
