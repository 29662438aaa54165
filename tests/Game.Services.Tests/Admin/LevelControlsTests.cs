/*
 * Covers what the admin panel offers for levels: the validation report, jumping to a level and
 * winning it, and also leaving a hard level during its intro. The jump tests create
 * ProgressionCheats themselves and execute its number control, whereas the win goes through the
 * open panel. A jump only starts the loading, so WaitForLevel has to follow before the result is
 * read.
 */
using Game.Lives;
using Game.Progression;
using Game.Services.Admin;
using Xunit;

namespace Game.Services.Tests.Admin;

public sealed class LevelControlsTests
{
    [Fact]
    public void The_report_notices_a_missing_block()
    {
        using var player = new Player();
        Assert.Contains("Color validation: OK", LevelReport.Of(player.Level));

        // One block less changes the shape count by one, hence the mismatch with delta=1.
        player.Level.RemoveFeature(player.Level.GetFeatures<Kernel.Blocks.IBlock>()[0]);
        Assert.Contains("Shape validation: MISMATCH", LevelReport.Of(player.Level));
        Assert.Contains("delta=1", LevelReport.Of(player.Level));
    }

    [Fact]
    public void Jumping_between_levels_costs_no_lives()
    {
        using var player = new Player();
        var lives = player.Host.Get<LivesManager>();
        var controls = player.Host.Services.Create<ProgressionCheats>().Cheats.Single();
        for (var number = 2; number <= 3; number++)
        {
            controls.Cheats.OfType<CheatItem.IncrementInt>().Single().Execute(number);
            // Without this wait the second jump would come during the load and be refused.
            player.WaitForLevel();
        }

        Assert.Equal(1, player.Host.Get<ItemManager>().Get<TransientPack>(lives.Lives).Amount);
    }

    [Fact]
    public void A_jump_is_refused_while_a_level_loads()
    {
        using var player = new Player();
        var controls = player.Host.Services.Create<ProgressionCheats>().Cheats.Single();
        var jump = controls.Cheats.OfType<CheatItem.IncrementInt>().Single();

        jump.Execute(3);
        // The level is still loading after the first jump, so this one must change neither the
        // control's value nor the level.
        jump.Execute(4);

        player.WaitForLevel();
        // GlobalLevelID counts from zero: level 3 has the ID 2, and the 1 is added to compare it
        // with the control's number.
        Assert.Equal((3, 3), (jump.Value, player.Host.Get<IProgressionManager>().GlobalLevelID + 1));
    }

    [Fact]
    public void The_panel_wins_the_level()
    {
        using var player = new Player();
        player.Host.Press(Key.F1);
        player.Host.Click("Tools");
        player.Host.Click("Level controls");
        player.Host.Click("Win");
        Assert.Equal("admin", player.Host.Events("level_win").Single()["source"]);
    }

    [Fact]
    public void A_hard_level_can_be_left_during_its_intro()
    {
        using var player = Player.AtHome(level: 20);
        var host = player.Host;
        player.Get<Game.Home.ICoreRunner>().Play("meta");
        host.Until(() => host.FindAll<Game.Core.UI.HardLevelIntroWindow>().Count == 1);
        // Leaves the intro on screen for a while, so that going home interrupts it rather than its
        // opening.
        host.Step(30);

        player.GoHome();

        Assert.DoesNotContain(host.Lines, line => line.Contains("Aborted"));
    }
}
