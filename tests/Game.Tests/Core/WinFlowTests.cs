/*
 * Drives whole wins through the user interface, from the last move to the next level, and checks
 * coins, lives, progress and the results in player.Results. Player.Win plays the level out, while
 * WinLose.Win requests the win directly, and both need the host to run frames before their effects
 * show. The last two tests use Installation, whose state outlives a kill, to see what a restart
 * finds. A win pays 20 coins here, so totals of 320 and 340 stand for one and two payments.
 */
using Engine.Graphics;
using Game.Adverts;
using Game.Core;
using Game.Core.UI;
using Game.Items;
using Game.MechanicSpoiler;
using Kernel.Level;
using Xunit;

namespace Game.Tests.Core;

public sealed class WinFlowTests
{
    [Fact]
    public void The_first_level_flows_into_the_second_in_the_same_scene()
    {
        using var player = new Player();
        var scene = player.Host.Find<CoreScene>();
        player.Win();
        player.WaitForLevel();

        Assert.Same(scene, player.Host.Find<CoreScene>());
        Assert.Equal(
            (1, 320, 5, true),
            (player.Level.LevelID, player.Coins, player.Lives.CurrentLives, player.Lives.HasTransientLives())
        );
        // The next level has LevelID 1 but its label says 2: IDs count from zero, the shown
        // numbers from one.
        Assert.Contains(player.Host.FindAll<Label>(), label => label.Words == "Level 2");
        player.Host.Press(Key.Escape);
        player.Host.Click("core.settings.resume");
        player.Host.Until(() => player.Host.FindAll<WindowFrame>().Count == 0);

        player.Win();
        player.WaitFor("level.won.next");
        Assert.Equal(["level_win", "level_win"], player.Results);
        // The second win adds its 20 coins to 320, and the transient lives of the first level are
        // gone.
        Assert.Equal((340, false), (player.Coins, player.Lives.HasTransientLives()));
    }

    [Fact]
    public void A_won_level_is_completed_once_whatever_is_requested_meanwhile()
    {
        using var player = Player.InLevel(3);
        player.Win();
        // No window is open yet, so the requests below arrive between the win and its screen.
        Assert.Empty(player.Host.FindAll<WindowFrame>());
        // These compete with the win in progress. One "level_win" in the results and a single
        // payment of 20 coins show that none of them took effect.
        player.WinLose.Retry("test").Forget();
        player.WinLose.Lose("test").Forget();
        player.WinLose.Win("test").Forget();
        player.WinLose.Win("test").Forget();
        player.WaitFor("level.won.next");
        player.Host.Step(300);

        // Neither Escape nor a click near the left edge may close the win screen. The 30 frames
        // give a wrong close time to show.
        player.Host.Press(Key.Escape);
        player.Host.Click(new System.Numerics.Vector2(20, 1500));
        player.Host.Step(30);
        Assert.True(player.Sees("level.won.next"));
        // The header is hidden under the win screen and must be back at full alpha in the next
        // level.
        Assert.Equal(0, player.Host.Find<CoreHUDHeaderView>().Alpha);
        Assert.Equal(["level_win"], player.Results);
        Assert.Equal((3, 320, 5), (player.Progression.GlobalLevelID, player.Coins, player.Lives.CurrentLives));

        player.Host.Press(Key.Enter);
        player.WaitForLevel();
        player.Host.Step(30);
        Assert.Equal((3, 1), (player.Level.LevelID, player.Host.Find<CoreHUDHeaderView>().Alpha));
    }

    /// <summary>Otherwise the panel collapses while it closes, since most players press the button before the strip is full.</summary>
    [Fact]
    public void The_strip_of_the_next_mechanic_stays_while_the_win_closes()
    {
        using var player = Player.InLevel(58);
        player.WinLose.Win("test").Forget();
        player.WaitFor("spoiler.next");
        player.Host.Click("level.won.next");
        // Three frames are few enough to catch the screen while it is still closing. The next
        // assertion proves that, so the last one can't pass or fail for a screen that has already
        // gone.
        player.Host.Step(3);
        Assert.Single(player.Host.FindAll<WinScreen>());
        Assert.True(player.Sees("spoiler.next"));
    }

    [Fact]
    public void A_failed_advert_can_be_tried_again_and_pays_up_to_its_limit()
    {
        var adverts = new ScriptedAdverts();
        using var player = Player.InLevel(3, project => project.Bind(adverts).OnlyFor<object>());
        player.WinLose.Win("test").Forget();
        player.WaitFor("level.won.multiply");

        player.Host.Expect("no fill");
        player.Host.Click("level.won.multiply");
        // The first advert ends with an exception, which must leave the button usable. The second
        // click starts another one, and Playing then refers to that.
        adverts.Playing.SetException(new InvalidOperationException("no fill"));
        player.Host.Click("level.won.multiply");
        adverts.Playing.SetResult(AdvertResult.Success);
        player.Host.Step(90);

        // The win brought 320 and the advert 20 more. The label shows the doubled reward of 40,
        // and no advert placement remains because the limit is used up.
        Assert.Equal(340, player.Coins);
        Assert.Equal("40", player.Host.Find<WinScreenRewardItemView>().Object.Find<Label>()!.Words);
        Assert.Empty(player.Host.FindAll<AdvertPlacementView>());
    }

    [Fact]
    public void A_fractional_multiplier_shows_the_sum_that_was_paid()
    {
        var reward = Reward.Of(new ConsumablePack(GameItems.Coins, 5));
        var model = new WinScreenModel(
            0,
            Difficulty.Normal,
            false,
            new(TransactionType.Game, "a", reward, "test"),
            reward
        );
        // A limit of 0 doesn't stop the rewards: both rounds of the loop must still get one.
        model.SetupAdMultiplier(1.5f, limit: 0);
        // Starts with the 5 coins of the base reward. The two bonuses have to add 6 in whole
        // coins, and the model must display the same 11 that were paid.
        var paid = 5;
        for (var i = 0; i < 2; i++)
        {
            Assert.True(model.TryGetAdRewards(out var bonus));
            paid += ((ConsumablePack)bonus.Rewards[0].Packs.Single()).Amount;
            model.ApplyAdRewards();
        }
        Assert.Equal((11, 11), (paid, ((ConsumablePack)model.DisplayedPacks[0].Pack!).Amount));
    }

    [Fact]
    public void Spoiler_runs_end_before_their_mechanic_and_never_overlap()
    {
        using var player = new Player();
        // A run has up to 5 strips and ends just before its unlock. Portal unlocks at 12, so it
        // covers 7 to 11 wins. Curtain would start at 19, but the entry at 22 shortens it to 22
        // and 23, which makes its range 2. The unknown key gets no strip itself, hence null at 21,
        // yet it still bounds the next run.
        var schedule = new MechanicsSpoilerRemoteConfig
        {
            IsActive = true,
            LevelsToDisplay = 5,
            Settings =
            [
                new() { Key = LevelMechanicIds.Portal, LevelUnlock = 12 },
                new() { Key = LevelMechanicIds.Bomb, LevelUnlock = 20 },
                new() { Key = "unknown", LevelUnlock = 22 },
                new() { Key = LevelMechanicIds.Curtain, LevelUnlock = 24 },
            ],
        };
        var spoiler = player.Host.Services.Create<MechanicSpoilerManager>(
            new MechanicsSpoilerConfig(schedule, MechanicSpoilerAsset.All)
        );
        (int Wins, string? Strip)[] cases =
        [
            (6, null),
            (7, "portal 1/5"),
            (11, "portal 5/5"),
            (14, null),
            (15, "bomb 1/5"),
            (21, null),
            (22, "curtain 1/2"),
            (23, "curtain 2/2"),
        ];
        foreach (var (wins, expected) in cases)
        {
            // Levels are numbered from one, so a player with 7 wins stands at level 8.
            player.SkipTo(wins + 1);
            var strip = spoiler.GetInjections(WinRoots.Bottom).Cast<MechanicWinScreenSpoilerInjectionModel>();
            // SingleOrDefault gives null for no strip and throws for two, so an overlap fails here
            // as well.
            Assert.Equal(expected, strip.Select(s => $"{s.Asset.Key} {s.Current}/{s.Range}").SingleOrDefault());
        }

        // The last case left the player at level 24, where the curtain unlocks. The task is kept
        // and awaited only after the click, because the window has to be dismissed first.
        var shown = spoiler.TryShowUnlockedMechanic();
        player.WaitFor("spoiler.curtain");
        player.Host.Click("spoiler.continue");
        player.Host.Until(shown);
    }

    [Fact]
    public void A_kill_during_the_last_animations_loses_nothing_of_the_win()
    {
        using var game = new Installation();
        game.Start();
        game.Player.Win();
        // Level 0 is still the current one, which shows that the kill comes before the move to the
        // next level.
        Assert.Equal(0, game.Player.Level.LevelID);
        game.Kill();

        game.Start();
        Assert.Equal(
            (1, 0, 5),
            (game.Player.Progression.GlobalLevelID, game.Player.Progression.LoseStreak, game.Player.Lives.CurrentLives)
        );
        // Progress is there at once after the restart, but the coins arrive only when the reward
        // screen is confirmed.
        game.Player.WaitFor("rewardScreen.action");
        game.Host.Press(Key.Enter);
        game.Host.Until(() => game.Player.Coins == 320);
    }

    [Fact]
    public void A_kill_after_a_win_keeps_it_and_a_kill_in_a_level_costs_its_life()
    {
        using var game = new Installation();
        game.Start();
        game.Player.WinLose.Win("test").Forget();
        // Two frames are enough for the win to be stored. Unlike in the test above, the coins are
        // already there right after the restart.
        game.Host.Step(2);
        game.Kill();
        game.Start();
        Assert.Equal(
            (1, 320, 5),
            (game.Player.Progression.GlobalLevelID, game.Player.Coins, game.Player.Lives.CurrentLives)
        );

        // The restarted game is in a level again, so this second kill costs a life, 5 to 4, and
        // leaves wins and coins alone.
        game.Host.Step(2);
        game.Kill();
        game.Start();
        Assert.Equal(
            (1, 320, 4),
            (game.Player.Progression.GlobalLevelID, game.Player.Coins, game.Player.Lives.CurrentLives)
        );
    }
}
