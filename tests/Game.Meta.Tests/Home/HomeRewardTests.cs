using Game.Items;
using Game.Meta.Building;
using Game.Meta.Home;
using Xunit;

namespace Game.Meta.Tests.Home;

public class HomeRewardTests
{
    [Fact]
    public void Boosters_land_on_the_play_button_at_home_and_on_their_own_buttons_in_a_level()
    {
        using var player = Player.AtHome();
        for (var visit = 0; visit < 2; visit++)
        {
            player.Host.Step(30);
            Assert.Same(player.Host.Find<PlayButton>().Object, Target());

            player.WaitForLevel();
            Assert.NotNull(Target().Get<Boosters.UI.HelperButtonBase>());
            player.GoHome();
        }
    }

    [Fact]
    public void Boosters_land_on_the_home_tab_while_the_shop_covers_the_play_button()
    {
        using var player = Player.AtHome();
        var host = player.Host;

        host.Click("bank.title");
        host.Step(60);
        Assert.NotNull(Target().FindInParents<HomeSwitchButton>());

        host.Click("meta.tab.home");
        host.Step(60);
        Assert.Same(host.Find<PlayButton>().Object, Target());
    }

    static SceneObject Target() => AnchorManager.GetAnchor(GameItems.Wand.Reference.AssetGUID)!;
}
