using Engine.Graphics;
using Xunit;

namespace Game.Tests.Core;

public sealed class PlayTests
{
    /// <summary>The first levels can hardly be lost.</summary>
    const int Losable = 4;

    [Fact]
    public void From_the_start_levels_are_won_by_mouse_until_one_is_lost_in_a_jam_and_comes_again()
    {
        using var player = new Player();
        for (var number = 1; number < Losable; number++)
        {
            Assert.Contains(player.Host.FindAll<Label>(), label => label.Words == $"Level {number}");
            player.Win();
            player.WaitForWindow();
            Assert.Equal((number, number), (player.Progression.GlobalLevelID, player.Progression.WinStreak));
            player.Host.Click("level.won.next");
            player.WaitForLevel();
        }

        var lost = player.Level.LevelInfo;
        player.Jam();
        player.WaitForWindow();
        player.Host.Click("level.lost.again");
        player.WaitForLevel();
        Assert.Equal((lost, 1), (player.Level.LevelInfo, player.Level.Attempt));
        Assert.Equal((Losable - 1, 0, 1), (player.Progression.GlobalLevelID, player.Progression.WinStreak, player.Progression.LoseStreak));
    }
}
