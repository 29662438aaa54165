using Game.Economy.Offers;
using Game.Items;
using Game.Vip;
using Xunit;

namespace Game.Economy.Tests.Offers;

/// <summary>Orders that the store delivers after the player has stopped waiting.</summary>
public sealed class DelayedOrderTests : OfferTest
{
    [Theory]
    [InlineData("CoinsOffer", "coinssmall", false)]
    [InlineData("CoinsOffer", "coinsall", true)]
    [InlineData("TricksOffer", "tricksall", true)]
    public void A_set_pays_once(string type, string product, bool hasEnded)
    {
        StartCampaign(type);
        Await<SetOfferWindow>();
        var goods = Offer.SegmentProducts.Single(sold => sold.ID == product).Reward!.Packs;
        Order<SetOfferWindow>(product, hasEnded);
        DeliverAndKillAfterEveryWrite(() => AssertPending(goods));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_builder_pays_the_picks_once(bool hasEnded)
    {
        StartCampaign("BuilderOffer");
        Await<BuilderOfferWindow>();
        var picks = Host.FindAll<BuilderOfferCellView>()[..3];
        foreach (var cell in picks)
        {
            Host.Click(cell);
            Host.Step(5);
        }
        var goods = picks.ConvertAll(cell => cell.Model.Pack);
        Order<BuilderOfferWindow>("builder", hasEnded);
        DeliverAndKillAfterEveryWrite(() => AssertPending(goods));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_VIP_status_is_paid_once(bool hasEnded)
    {
        Start(72, "VipOffer");
        Await<VipOfferWindow>();
        var goods = Offer.SegmentProducts[0].Reward!.Packs;
        Order<VipOfferWindow>("vip_basic", hasEnded);
        DeliverAndKillAfterEveryWrite(() => AssertPending(goods));
        Player.Collect();
        Assert.True(Host.Get<IVipManager>().IsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_premium_spin_pays_one_sector(bool hasEnded)
    {
        Calendar.SetParameters(
            """{"offer_LuckyWheelPremiumOffer_timing": {"__type": "DurationOfferTiming", "Duration": 600}}"""
        );
        Start(44, "LuckyWheelPremiumOffer");
        Offer.Display("test");
        Await<LuckyWheelPremiumOfferWindow>();
        Order<LuckyWheelPremiumOfferWindow>("premium_spin", hasEnded);
        DeliverAndKillAfterEveryWrite(() => Assert.Single(Assert.Single(Pending).Reward.Packs));
    }

    [Fact]
    public void A_paid_slot_closes_the_open_chain_and_unlocks_the_next_slot()
    {
        StartCampaign("MultiSlotOffer");
        Await<MultiSlotOfferWindow>();
        foreach (var slot in new[] { "trail1", "trail2" })
        {
            Buy(slot);
            Host.Step(150);
        }
        var coins = Player.Coins;
        Buy("trail3");
        PayAndStopWaiting();
        Host.Until(() => Offer.Record.Purchases.Contains("trail3"), 1200);
        Player.WaitForNo<MultiSlotOfferWindow>();
        Player.Collect();
        Assert.Equal(coins + 700, Player.CountOf(GameItems.Coins));

        ClickWidget();
        Await<MultiSlotOfferWindow>();
        Buy("trail4");
        Assert.Contains("trail4", Offer.Record.Purchases);
    }

    void Order<TWindow>(string product, bool endsOffer)
        where TWindow : Element
    {
        var offer = Offer;
        Buy(product);
        PayAndStopWaiting();
        Dismiss<TWindow>();
        if (endsOffer)
            Jump(TimeSpan.FromDays(4));
        Assert.Equal(endsOffer, offer.IsDispose);
        Assert.Empty(Pending);
    }

    void AssertPending(IEnumerable<IPack> goods) =>
        Assert.Equal(
            goods.Select(pack => $"{pack}"),
            Pending.SelectMany(stored => stored.Reward.Packs).Select(pack => $"{pack}")
        );
}
