using Game.Economy.Offers;
using Xunit;

namespace Game.Economy.Tests.Offers;

public sealed class EndedOfferTests : OfferTest
{
    [Theory]
    [InlineData("BuilderOffer")]
    [InlineData("TricksOffer")]
    [InlineData("CoinsOffer")]
    [InlineData("MultiSlotOffer")]
    [InlineData("GoldProgressOffer")]
    public void An_offer_that_has_ended_leaves_the_home_screen(string type)
    {
        StartCampaign(type);
        Host.Step(120);
        CloseWindows();
        Assert.Single(Host.FindAll<OfferWidget>());

        Jump(TimeSpan.FromDays(4));
        Assert.Empty(Host.FindAll<OfferWidget>());
    }

    void CloseWindows()
    {
        while (IsAnyWindowShown)
        {
            Host.Press(Key.Escape);
            Host.Step(60);
        }
    }
}
