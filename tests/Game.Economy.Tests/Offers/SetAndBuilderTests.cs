using Game.Economy.Offers;
using Game.Items;
using Xunit;

namespace Game.Economy.Tests.Offers;

public sealed class SetAndBuilderTests : OfferTest
{
    [Theory]
    [InlineData("CoinsOffer", "coinsall")]
    [InlineData("TricksOffer", "tricksall")]
    [InlineData("CoinsOffer", "coinssmall", "coinslarge", "coinsmedium")]
    public void A_set_ends_with_the_all_in_one_or_with_all_single_products(string type, params string[] products)
    {
        StartCampaign(type);
        var offer = Offer;
        Await<SetOfferWindow>();
        foreach (var product in products)
        {
            Assert.False(offer.IsFulfill);
            Buy(product);
            Pay();
            Player.Collect();
            Host.Step(30);
            Assert.False(offer.CanPurchase(offer.SegmentProducts[^1]));
        }
        Assert.Equal(OfferStatus.Success, offer.Status);
        Assert.False(IsAnyWindowShown);
    }

    [Fact]
    public void A_set_of_the_last_campaign_is_whole_again_in_the_next()
    {
        StartCampaign("CoinsOffer");
        Await<SetOfferWindow>();
        Buy("coinssmall");
        Pay();
        Player.Collect();
        Game.Wait(TimeSpan.FromDays(28));
        Restart();
        Await<SetOfferWindow>();
        Assert.Equal([OfferStatus.Timeout, OfferStatus.Initial], Records.Select(record => record.Status));
        Assert.All(Offer.SegmentProducts, product => Assert.True(Offer.CanPurchase(product)));
    }

    [Fact]
    public void The_builder_pays_exactly_the_picks_wherever_the_game_is_killed()
    {
        StartCampaign("BuilderOffer");
        Await<BuilderOfferWindow>();
        Pick(1, 0);
        Host.Find<BuilderOfferProductView>().Purchase();
        Assert.Empty(Host.Events("offer_purchase"));
        Pick(4, 5, 1, 2);
        Buy("builder");
        IPack[] picks =
        [
            new ConsumablePack(GameItems.Coins, 800),
            new UnlimitedPack(GameItems.Lives, 14_400),
            new ConsumablePack(GameItems.MoreBelt, 6),
        ];
        PayAndKillAfterEveryWrite(isPaid =>
            Assert.Equal(
                isPaid ? picks.Select(pack => $"{pack}") : [],
                Pending.SelectMany(stored => stored.Reward.Packs).Select(pack => $"{pack}")
            )
        );
    }

    [Fact]
    public void Each_campaign_shows_the_builders_next_set()
    {
        StartCampaign("BuilderOffer");
        Restart();
        Assert.Equal(0, ((BuilderOfferModel)Offer).OfferData.Number);
        Jump(TimeSpan.FromDays(28));
        Restart();
        Player.GoHome();
        Host.Step(30);
        Assert.Equal(1, ((BuilderOfferModel)Offer).OfferData.Number);
    }

    void Pick(params int[] cells)
    {
        foreach (var index in cells)
        {
            Host.Click(Host.Find<BuilderOfferCellView>(cell => cell.Model.Index == index));
            Host.Step(5);
        }
    }
}
