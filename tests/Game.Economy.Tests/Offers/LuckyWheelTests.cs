using Game.Adverts;
using Game.Economy.Offers;
using Game.Economy.Tests.Adverts;
using Xunit;

namespace Game.Economy.Tests.Offers;

public sealed class LuckyWheelTests : OfferTest
{
    const string Wheel = "LuckyWheelOffer",
        Premium = "LuckyWheelPremiumOffer";

    LuckyWheelOfferModel Lucky => Offers.GetModel<LuckyWheelOfferModel>()!;

    [Fact]
    public void The_free_spin_stops_on_the_sector_it_pays_and_wins_charge_the_next()
    {
        Start(44, Wheel);
        ClickWidget();
        Await<LuckyWheelOfferWindow>();
        Host.Press(Key.Escape);
        Host.Click("Spin");
        AssertWheelStopsOnPendingPrize("luckywheel");
        Player.Collect();
        Assert.Empty(Pending);
        Assert.Equal(3, Lucky.GetNextSpinPrice());

        ClickWidget();
        Await<LuckyWheelOfferWindow>();
        Host.Click("Spin");
        Host.Click(Host.Find<AdvertPlacementView>());
        Player.WatchCard();
        Player.Collect();
        Assert.Equal(1, Lucky.GetAccumulated());
        Dismiss<LuckyWheelOfferWindow>();

        WinLevel(OfferKindsArt.WheelPoint, 1);
        Assert.Equal(LuckyWheelOfferModel.INIT_STATE, Lucky.AccumulatedState);
        WinLevel(OfferKindsArt.WheelPoint, 1);
        Assert.Equal(LuckyWheelOfferModel.READY_STATE, Lucky.AccumulatedState);
        Assert.False(IsAnyWindowShown);
    }

    [Fact]
    public void A_kill_in_mid_spin_keeps_the_prize_and_the_price()
    {
        Start(44, Wheel);
        ClickWidget();
        Await<LuckyWheelOfferWindow>();
        Host.Click("Spin");
        Host.Step(60);
        Host.Get<IProfileManager>().Save();
        var prize = Assert.Single(Pending).Reward.ID;
        Game.Kill();
        Restart();
        Assert.Equal((prize, 3), (Assert.Single(Pending).Reward.ID, Lucky.GetNextSpinPrice()));
        Player.Collect();
        Assert.Empty(Pending);
    }

    [Fact]
    public void The_premium_wheel_pays_once_wherever_the_game_is_killed()
    {
        Start(44, Premium);
        ClickWidget();
        Await<LuckyWheelPremiumOfferWindow>();
        Buy("premium_spin");
        Pay();
        Host.Until(() => Pending.Count > 0);
        AssertWheelStopsOnPendingPrize("offer");
        Player.Collect();

        var premium = Offers.GetModel<LuckyWheelPremiumOfferModel>()!;
        premium.Display("test");
        Await<LuckyWheelPremiumOfferWindow>();
        Buy("premium_spin");
        PayAndKillAfterEveryWrite(isPaid => Assert.Equal(isPaid ? 1 : 0, Pending.Count));
    }

    [Fact]
    public void A_premium_spin_that_arrives_without_its_window_is_paid_and_blocks_nothing()
    {
        Start(44, Premium);
        var premium = (LuckyWheelPremiumOfferModel)Offer;
        premium.Display("test");
        Await<LuckyWheelPremiumOfferWindow>();
        Buy("premium_spin");
        PayAndStopWaiting();
        Dismiss<LuckyWheelPremiumOfferWindow>();
        Host.Until(() => Pending.Count == 1, 1200);
        Player.Collect();
        Assert.Empty(Pending);
        Assert.False(premium.IsSpinning);
    }

    [Theory]
    [InlineData(""" "SpinCosts": [0] """)]
    [InlineData(""" "BaseRewards": [{"Weight": 1, "Rewards": [{}]}] """)]
    public void A_wheel_without_sectors_or_costs_is_reported_and_can_be_closed(string members)
    {
        Calendar.SetParameters(
            $$$"""
            {"offer_LuckyWheelOffer_balance": {"__type": "SegmentationOfferBalance", "Segmentation": [
                {"__type": "SingleProductOfferSegment", "GUID": "g", "Product":
                    {"__type": "OfferProductLuckyWheel", "ID": "wheel", {{{members}}} }}]}}
            """
        );
        Start(43, Wheel);
        Host.Expect("cannot be spun");
        Player.SkipTo(44);
        Player.GoHome();
        ClickWidget();
        Await<LuckyWheelOfferWindow>();
        Host.Click("Spin");
        Dismiss<LuckyWheelOfferWindow>();
        Assert.Empty(Pending);
    }

    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(1, 3, 700, 800)]
    [InlineData(0, 2, 1000, 1000)]
    public void Sectors_are_drawn_by_weight(float first, float second, int least, int most)
    {
        var sectors = new WheelSectors([new() { Weight = first }, new() { Weight = second }]);
        var random = new Random(1);
        Assert.InRange(Enumerable.Range(0, 1000).Sum(_ => sectors.Draw(random)), least, most);
    }

    void AssertWheelStopsOnPendingPrize(string source)
    {
        var prize = Assert.Single(Pending);
        Host.Step(230);
        var top = Host.Find<WheelView>().Cells.MaxBy(cell => cell.Object.Find<PackDisplay>()!.Object.ViewPosition().Y)!;
        Assert.Equal((source, prize.Reward.Packs.Single().ToString()), (prize.Source, top.Model.Pack!.ToString()));
    }
}
