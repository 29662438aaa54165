/*
 * Checks that the panel's last tab outlives a restart: two players run in turn on one TestDevice,
 * and the second finds a button of the "Tools" tab without choosing it.
 */
using Engine.Testing;
using Game.Services.Admin;
using Xunit;

namespace Game.Services.Tests.Admin;

public class AdminTabTests
{
    [Fact]
    public void The_tab_that_was_used_last_is_open_after_a_restart()
    {
        using var device = new TestDevice();
        Open(player => player.Host.Click("Tools"));
        Open(player => Assert.Contains(player.Host.FindAll<AdminButton>(), static button => button.Key == "EN"));

        void Open(Action<Player> use)
        {
            using var player = new Player(device: device);
            player.Host.Press(Key.F1);
            player.Host.Step();
            use(player);
        }
    }
}
