using Engine.Graphics;
using Game.Meta.LiveOps;
using Xunit;

namespace Game.Meta.Tests.LiveOps;

public class EndNoticesTests
{
    [Fact]
    public void Leaving_home_keeps_the_other_notices_for_the_next_return()
    {
        using var player = Player.AtHome(level: 9);
        var notices = player.Host.Get<EndNotices>();
        notices.Add("cascades.over");
        notices.Add("magicflasks.over");
        player.Host.Until(() => IsShown("cascades.over"));

        player.WaitForLevel();
        for (var i = 0; i < 600; i++)
        {
            player.Host.Step();
            Assert.False(IsShown("magicflasks.over"));
        }
        player.GoHome();
        player.Host.Until(() => IsShown("magicflasks.over"));

        bool IsShown(string key) => player.Host.FindAll<Label>().Exists(label => label.Key == key);
    }
}
