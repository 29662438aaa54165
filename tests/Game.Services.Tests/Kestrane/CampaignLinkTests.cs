using Game.Services.Deeplinks;
using Game.Services.Kestrane;
using Game.Services.Tests.Campaigns;
using Xunit;

namespace Game.Services.Tests.Kestrane;

public class CampaignLinkTests
{
    [Fact]
    public void A_generated_link_brings_its_campaign_to_a_device_that_does_not_list_it()
    {
        string link;
        using (var sender = new CampaignGame().Start())
        {
            var row = (CheatItem.Group)sender.Host.Get<KestraneCheatProvider>().Cheats.Single().Cheats[1];
            row.Cheats[1].Execute(null);
            link = sender.Device.Platform.Clipboard;
        }
        using var game = new CampaignGame();
        game.Calendar.SetRows();
        game.Start();

        for (var i = 0; i < 2; i++)
            game.Host.Until(game.Host.Get<DeeplinkManager>().Process(link, isCold: false));
        game.Refresh();

        Assert.Equal(["ACTIVATED Spring-0"], game.Events);
        Assert.Equal(2 * TimeMachine.DAY_IN_S, game.Model!.Countdown, tolerance: 60.0);
    }
}
