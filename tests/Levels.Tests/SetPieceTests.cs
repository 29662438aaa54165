using Levels.Ideas;
using Levels.Layouts;

namespace Levels.Tests;

public class SetPieceTests
{
    const string Text = """
        A barn whose door is given.

        barn
        #####
        #...#
        #...#
        ##S##
        2x2 -.9 0 cherry
        2x2 .9 0 royal
        2x1 0 1.2 on 1 turn 15 yr r? (ice 2)
        with lever
        """;

    [Fact]
    public void A_deal_keeps_given_blocks_and_fits_the_containers()
    {
        var dealer = new Dealer(Layout.Read(Text)["barn"]);
        var random = new Random(1);

        var deals = Enumerable.Range(0, 50).Select(_ => dealer.Deal(random)).OfType<string[]>().ToList();
        var varied = deals.Select(deal => dealer.Vary(deal, random)).OfType<string[]>().ToList();

        Assert.NotEmpty(varied);
        Assert.All(deals.Concat(varied), deal =>
        {
            Assert.Equal('r', deal[2][0]);
            Assert.Equal("bbbbrrrrry", string.Concat(deal.SelectMany(blocks => blocks).Order()));
            Assert.NotEqual("rrrr", deal[0]);
            Assert.NotEqual("bbbb", deal[1]);
        });
    }

    [Fact]
    public void A_container_can_be_turned_and_have_mechanics()
    {
        var layout = Layout.Read(Text)["barn"];

        Assert.Equal("lever", Assert.Single(layout.Extras).Kind);
        Assert.Equal(15, layout.Spots[2].Rotation);
        var feature = Assert.Single(layout.Spots[2].Features);
        Assert.Equal(("ice", "2"), (feature.Kind, feature.Value));
    }

    [Fact]
    public void Blocks_that_no_container_wants_are_rejected() =>
        Assert.Throws<InvalidDataException>(() => new Dealer(Layout.Read(Text.Replace("r?", "pp"))["barn"]));
}
