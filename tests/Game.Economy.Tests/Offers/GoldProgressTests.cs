using Game.Economy.Offers;
using Game.Services.Campaigns;
using Xunit;

namespace Game.Economy.Tests.Offers;

public sealed class GoldProgressTests : OfferTest
{
    const string ProductID = "gold_track";

    /// <summary>The gold of the first three stages, which eight points reach.</summary>
    const int Reached = 900;

    readonly int _coins;

    public GoldProgressTests()
    {
        StartCampaign("GoldProgressOffer");
        Dismiss<GoldProgressOfferWindow>();
        Grant(OfferKindsArt.GoldStep, 8);
        _coins = Player.Coins;
    }

    GoldProgressOfferModel Gold => (GoldProgressOfferModel)Offer;

    [Fact]
    public void Reached_stages_are_claimed_once_after_the_purchase_and_the_last_chance_pays_the_rest()
    {
        Open();
        ClickStage(0);
        Assert.Equal(_coins, Player.Coins);
        Unlock();
        foreach (var stage in new[] { 1, 1, 3 })
            ClickStage(stage);
        Assert.Equal(_coins + 300, Player.Coins);
        Dismiss<GoldProgressOfferWindow>();

        Game.Wait(TimeSpan.FromDays(5));
        Restart();
        Host.Until(() => Host.Events("offer_display").Exists(shown => shown["source"] == "LastChance"));
        Host.Step(60);
        Host.Press(Key.Escape);
        Player.Collect();
        AssertEnded(OfferStatus.Failure, Reached);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_last_chance_waits_for_the_home_screen_and_sells_the_reached_gold(bool isBought)
    {
        Player.EnterLevel();
        Jump(TimeSpan.FromDays(4));
        Assert.False(IsAnyWindowShown);
        Player.GoHome();
        Await<GoldProgressOfferWindow>();
        Host.Step(90);
        if (isBought)
        {
            Buy(ProductID);
            Pay();
            Player.Collect();
        }
        else
            Dismiss<GoldProgressOfferWindow>();
        AssertEnded(isBought ? OfferStatus.Success : OfferStatus.Failure, isBought ? Reached : 0);
    }

    [Fact]
    public void A_kill_at_any_step_of_the_last_chance_pays_the_gold_once()
    {
        Jump(TimeSpan.FromDays(4));
        Await<GoldProgressOfferWindow>();
        Buy(ProductID);
        PayAndKillAfterEveryWrite(isPaid => Assert.Equal(_coins + (isPaid ? Reached : 0), Player.Worth));
    }

    [Fact]
    public void A_purchase_in_the_shop_opens_the_track_and_a_withdrawn_campaign_pays_the_buyer()
    {
        Player.OpenShop();
        Player.Buy(ProductID);
        Pay();
        Await<GoldProgressOfferWindow>();
        Assert.False(Gold.IsLocked || Gold.IsFulfill);
        Host.Get<LCManager>().GetModels<LoadableOfferModel>().Single().Complete(ContentStatus.Failure);
        Player.Collect();
        Host.Step(90);
        Dismiss<GoldProgressOfferWindow>();
        Assert.Equal(_coins + Reached, Player.Worth);
    }

    [Fact]
    public void The_reminder_is_due_shortly_before_the_end()
    {
        var producer = Host.Get<GoldProgressOfferNotificationProducer>();
        var end = TimeMachine.NowUnixSeconds() + Gold.Countdown;
        var due = Assert.Single(producer.ProduceNotification()).Schedule;
        Assert.Equal((end - 14_400, end - 7200), (due.From, due.To));
        Game.Wait(TimeSpan.FromHours(69));
        Assert.Empty(producer.ProduceNotification());
    }

    void Open()
    {
        ClickWidget();
        Await<GoldProgressOfferWindow>();
        Host.Step(90);
    }

    void Unlock()
    {
        Buy(ProductID);
        Pay();
        Host.Until(() => !Gold.IsLocked);
        Host.Step(60);
    }

    void ClickStage(int index)
    {
        var stage = Host.Find<GoldProgressOfferStageView>(view => view.Model.Index == index);
        Host.Until(stage.Object.FindInParents<Engine.Graphics.ScrollArea>()!.ScrollTo(stage));
        Host.Step(2);
        Host.Click(stage);
        Host.Step(30);
    }

    void AssertEnded(OfferStatus status, int gold)
    {
        Host.Step(90);
        Assert.Equal((status, _coins + gold, _coins + gold), (Records[0].Status, Player.Coins, Player.Worth));
        Assert.Empty(Offers.Controllers);
        Assert.False(IsAnyWindowShown);
    }
}
