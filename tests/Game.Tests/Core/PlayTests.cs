using Engine.Graphics;
using Xunit;

namespace Game.Tests.Core;

public sealed class PlayTests
{
    [Fact]
    public void From_the_start_a_level_is_won_by_mouse_the_next_one_is_lost_in_a_jam_and_comes_again()
    {
        using var player = new Player();
        Assert.Contains(player.Host.FindAll<Label>(), label => label.Words == "Level 1");

        player.Win();
        player.WaitForWindow();
        Assert.Equal((1, 1), (player.Progression.GlobalLevelID, player.Progression.WinStreak));
        player.Host.Click("level.won.next");
        player.WaitForLevel();
        Assert.Contains(player.Host.FindAll<Label>(), label => label.Words == "Level 2");

        var lost = player.Level.LevelInfo;
        player.Jam();
        player.WaitForWindow();
        player.Host.Click("level.lost.again");
        player.WaitForLevel();
        Assert.Equal((lost, 1), (player.Level.LevelInfo, player.Level.Attempt));
        Assert.Equal((1, 0, 1), (player.Progression.GlobalLevelID, player.Progression.WinStreak, player.Progression.LoseStreak));
    }
}
