using Game.Economy.Offers;
using Game.Services.Campaigns;
using Xunit;

namespace Game.Economy.Tests.Offers;

public sealed class MultiSlotOfferTests : OfferTest
{
    const string Type = "MultiSlotOffer";

    MultiSlotOfferModel Chain => (MultiSlotOfferModel)Offer;
    IEnumerable<LoadableOfferModel> Campaigns => Host.Get<LCManager>().GetModels<LoadableOfferModel>();

    [Fact]
    public void The_slots_are_taken_in_order_with_both_bonuses_across_a_restart()
    {
        StartCampaign(Type);
        var coins = Player.Coins;
        Await<MultiSlotOfferWindow>();
        Buy("trail2");
        Assert.Empty(Chain.Record.Purchases);
        Host.Step(30);
        Take("trail1");
        Take("trail2");
        Take("trail3", isPaid: true);
        Buy("trail4");
        Player.Collect();
        Player.WaitForNo<MultiSlotOfferWindow>();
        Assert.Equal(coins + 30 + 700 + 200, Player.Coins);

        Restart();
        Assert.Equal(6 / 15f, Chain.GetBonusProgress());
        ClickWidget();
        Await<MultiSlotOfferWindow>();
        Take("trail5");
        Take("trail6", isPaid: true);
        Take("trail7");
        Take("trail8");
        Buy("trail9");
        Host.Step(300);
        Player.Collect();
        Assert.Equal(coins + 930 + 150 + 1800 + 400 + 1000, Player.Coins);
        Assert.Equal((OfferStatus.Success, 11), (Records[0].Status, Records[0].Purchases.Count));
        Assert.Empty(Campaigns);
        Assert.Empty(Offers.Controllers);
        Assert.False(IsAnyWindowShown);
    }

    [Fact]
    public void The_campaign_waits_for_the_open_window_and_then_the_free_slots_are_paid()
    {
        StartCampaign(Type);
        var (chain, worth) = (Chain, Player.Worth);
        Await<MultiSlotOfferWindow>();
        Jump(TimeSpan.FromDays(4));
        Assert.Equal((OfferStatus.Timeout, false), (chain.Status, chain.IsDispose));
        Assert.Single(Offers.Controllers);
        Dismiss<MultiSlotOfferWindow>();
        Player.Collect();
        Player.Collect();
        Assert.Equal(["trail1", "trail2"], chain.Record.Purchases);
        Assert.Equal(worth + 30, Player.Coins);
        Assert.Empty(Offers.Controllers);

        // The tokens of those two slots must not fill the next run's bar.
        Game.Wait(TimeSpan.FromDays(25));
        Restart();
        Player.GoHome();
        Host.Until(() => Records.Count == 2);
        Assert.Empty(Host.Get<IProfileManager>().Get<RewardProfile>().Records);
    }

    [Fact]
    public void The_free_slots_of_an_ended_chain_are_shown_one_after_another_behind_an_open_window()
    {
        StartCampaign(Type);
        Dismiss<MultiSlotOfferWindow>();
        var (chain, worth) = (Chain, Player.Worth);
        ShowAlert();
        Jump(TimeSpan.FromDays(4));
        Assert.Equal(["trail1", "trail2"], chain.Record.Purchases);
        CollectBehindAlert(2);
        Assert.Equal(worth + 30, Player.Coins);
        Assert.False(IsAnyWindowShown);
    }

    [Fact]
    public void A_parameter_keeps_the_campaigns_registration_and_priced_packs_are_not_given()
    {
        StartCampaign(Type);
        Dismiss<MultiSlotOfferWindow>();
        var price =
            $$"""[{"__type": "ConsumablePack", "Reference": "{{Items.GameItems.Coins.Reference}}", "Amount": 1}]""";
        SetParameters(
            $$$"""
            {"offer_MultiSlotOffer_balance": {"__type": "SegmentationOfferBalance", "Segmentation": [
                {"__type": "PluralProductOfferSegment", "GUID": "g", "Products": [
                    {"__type": "OfferProductPack", "ID": "free"},
                    {"__type": "OfferProductPack", "ID": "priced", "Price": {{{price}}} }]}]}}
            """
        );
        Assert.Single(Offers.Controllers);
        Assert.True(Offers.TryGet<MultiSlotOfferModel>(Campaigns.Single().ID, out var chain));
        Assert.Equal(0, chain.GetBonusProgress());
        Jump(TimeSpan.FromDays(4));
        Assert.Equal(["free"], chain.Record.Purchases);
        Assert.Empty(Offers.Controllers);
    }

    void Take(string slot, bool isPaid = false)
    {
        Buy(slot);
        if (isPaid)
            Pay();
        Host.Until(() => Chain.Record.Purchases.Contains(slot));
        Host.Step(30);
        Host.Until(() => Host.Find<MultiSlotOfferWindow>().IsInteractable);
        Host.Step(2);
    }
}
