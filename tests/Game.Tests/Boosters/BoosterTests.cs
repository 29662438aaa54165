/*
 * Plays levels in a simulated game to check how boosters are unlocked, bought, spent and given
 * away, and how wealth changes the number of slots. Most tests get a stocked and unlocked player
 * from Start, press a button through Press and compare stock, slots and tracked events. Tests of
 * saving kill and restart an Installation after each frame, and tests of configuration swap one
 * shipped file through ChangedContent. A new player owns 300 coins, which several sums rely on.
 */
using System.Numerics;
using Engine.Graphics;
using Game.Adverts;
using Game.Boosters;
using Game.Boosters.UI;
using Game.FeatureUnlock;
using Game.Items;
using Game.Ports;
using Game.Quests;
using Game.Tests.Core;
using Kernel.Boosters;
using Xunit;
using State = Game.Boosters.UI.HelperButtonBase.State;

namespace Game.Tests.Boosters;

public sealed class BoosterTests
{
    [Fact]
    public void A_locked_booster_explains_itself_and_costs_nothing()
    {
        // The other boosters show themselves once the first is unlocked.
        using var player = Player.InLevel(6);
        // With two in stock the button is closed by the lock alone, and an unchanged count proves
        // that nothing was spent.
        Stock(player);

        Press(player, GameItems.Storage);

        Assert.Equal(State.Locked, player.ButtonOf(GameItems.Storage).CurrentState);
        Assert.Equal(2, player.CountOf(GameItems.Storage));
        Assert.True(Shows(player, "trick.locked"));
    }

    [Fact]
    public void The_unlock_gift_is_paid_once_wherever_the_game_is_killed()
    {
        using var game = new Installation();
        var player = game.Start();
        player.SkipTo(6);
        player.Host.Get<FeatureUnlockManager>().Clear();
        player.EnterLevel();
        player.WaitForWindow();
        // Saved while the unlock window is open, so the kills that follow fall into the time when
        // the gift is handed over.
        player.Host.Get<IProfileManager>().Save();
        player.Host.Press(Key.Escape);

        var frames = 0;
        game.KillAfterEveryFrame(
            () => ++frames > 200,
            restarted =>
            {
                restarted.EnterLevel();
                // After an early kill the gift is not saved yet, so the booster is still locked
                // and the window has to be accepted again. After a later kill it is already paid.
                // Both paths must end with two.
                if (restarted.ButtonOf(GameItems.MoreBelt).CurrentState == State.Locked)
                    restarted.Host.Click("trick.unlock.get");
                restarted.Host.Until(() => restarted.ButtonOf(GameItems.MoreBelt).Amount == 2);
                // Leaves time for a second window or a second payment to show itself before the
                // checks.
                restarted.Host.Step(60);
                Assert.Empty(restarted.Host.FindAll<UnlockBoosterWindow>());
                Assert.Equal(2, restarted.CountOf(GameItems.MoreBelt));
            }
        );
    }

    [Fact]
    public void A_booster_is_spent_and_counted_only_when_its_move_is_made()
    {
        using var player = Start();
        var slots = player.Level.AmountSlots;

        // Nothing can be stored at the start of a level, so this press must leave the stock at
        // two.
        Press(player, GameItems.Storage);
        Assert.True(Shows(player, "trick.storage.no_targets"));
        Press(player, GameItems.MoreBelt);
        // Comes while the first press is still taking effect, so it neither spends a booster nor
        // adds slots: the stock goes from 2 to 1 and the belt grows by 3 once.
        Press(player, GameItems.MoreBelt);
        // The exit event carries the number of uses of each trick, which is checked below.
        player.Get<IGameplayTracker>().Track("exit", tricksInfo: true, "test", timer: 0, movesInfo: false);

        Assert.Equal((1, 2), (player.CountOf(GameItems.MoreBelt), player.CountOf(GameItems.Storage)));
        Assert.Equal(slots + 3, player.Level.AmountSlots);
        var exit = Assert.Single(player.Host.Events("level_exit"));
        Assert.Equal("1 0 0", $"{exit["trick_conveyor_slot"]} {exit["trick_storage"]} {exit["trick_autofill"]}");
    }

    [Fact]
    public void The_wand_is_free_to_call_off_and_fills_the_picked_container()
    {
        using var player = Start();
        var target = player.Level.AllContainers.First(player.Get<GameplayPicker>().IsValidContainer);
        // A key, the hint's own button and a click that picks no container.
        Action[] waysOut =
        [
            () => player.Host.Press(Key.Escape),
            () => player.Host.Click(player.Host.Find<PickHelperHintView>().Object.Find<SquareButton>()!),
            () => player.Host.Click(new System.Numerics.Vector2(8, 900)),
        ];

        foreach (var callOff in waysOut)
        {
            Press(player, GameItems.Wand);
            Assert.True(player.Get<GameplayPicker>().Active);
            callOff();
            player.Host.Step(20);
            Assert.False(player.Get<GameplayPicker>().Active);
            Assert.Empty(player.Host.FindAll<PickHelperHintView>());
            // Escape must only end the picking and not open a window as well.
            Assert.Empty(player.Host.FindAll<WindowFrame>());
        }
        Assert.Equal(2, player.CountOf(GameItems.Wand));
        Press(player, GameItems.Wand);
        player.Click(target.Slots[0]);

        Assert.False(target.IsActive);
        // The interaction count stays at 0, so filling a container with the wand does not count as
        // a tap by the player.
        Assert.Equal((1, 0), (player.CountOf(GameItems.Wand), player.Level.UserInteraction));
    }

    /// <summary>
    /// The price is 300 coins: 350 leaves 50 and adds three slots, while 299 is one short and
    /// changes nothing. In the advert rows only a completed advert adds slots.
    /// </summary>
    [Theory]
    [InlineData("trick.buy", 350, AdvertResult.Failure, 50, 3)]
    [InlineData("trick.buy", 299, AdvertResult.Failure, 299, 0)]
    [InlineData("trick.advert", 0, AdvertResult.Success, 0, 3)]
    [InlineData("trick.advert", 0, AdvertResult.Dismiss, 0, 0)]
    public void A_bought_booster_is_applied_at_once(
        string button,
        int coins,
        AdvertResult advert,
        int coinsLeft,
        int slotsAdded
    )
    {
        var adverts = new ScriptedAdverts("rewarded_conveyor_slot");
        using var player = Start(project => project.Bind(adverts).OnlyFor<object>());
        var slots = player.Level.AmountSlots;
        player.SetCount(GameItems.MoreBelt, 0);
        player.SetCount(GameItems.Coins, coins);
        Assert.Equal(State.Restock, player.ButtonOf(GameItems.MoreBelt).CurrentState);

        Press(player, GameItems.MoreBelt);
        player.WaitForWindow();
        player.Host.Click(button);
        // Set in the coin rows too, where it has no bearing: 350 coins buy the booster although
        // the advert fails.
        adverts.Playing.SetResult(advert);
        player.Host.Step(120);

        // The stock stays at 0 because the bought booster goes straight into use.
        Assert.Equal(
            (coinsLeft, 0, slots + slotsAdded),
            (player.CountOf(GameItems.Coins), player.CountOf(GameItems.MoreBelt), player.Level.AmountSlots)
        );
    }

    [Fact]
    public void A_purchase_is_saved_whole_or_not_at_all()
    {
        using var game = new Installation();
        var player = game.Start();
        // Puts the state before the purchase on disk, so that the kills test the saving of the
        // purchase alone.
        player.Host.Get<IProfileManager>().Save();
        player.Host.Step();

        player.Get<HelpersManager>().BuyHelper(GameItems.MoreBelt);

        var frames = 0;
        // Coins plus 300 for each booster must stay at 300: either 300 + 0 or 0 + 300. A
        // half-saved purchase would give 600 or 0.
        game.KillAfterEveryFrame(
            () => ++frames > 200,
            restarted =>
                Assert.Equal(300, restarted.CountOf(GameItems.Coins) + 300 * restarted.CountOf(GameItems.MoreBelt))
        );
        // The sum above would also hold if the purchase were never saved, so the last run must
        // have the booster.
        Assert.Equal(1, game.Player.CountOf(GameItems.MoreBelt));
    }

    [Fact]
    public void A_purchase_whose_goods_cannot_be_granted_gives_the_price_back()
    {
        using var player = new Player();
        // Announces the log message that the failed grant will cause.
        player.Host.Expect("its price is given back");
        var unknown = new ConsumablePack(new ItemReference("unknown"), 1);

        var result = player
            .Host.Get<ItemManager>()
            .BuyTrick(player.Host.Get<ItemConfig>(), new ConsumablePack(GameItems.Coins, 100), unknown, "test");

        // 300 - 100 + 100: the price is taken and returned.
        Assert.Equal((ItemPurchaseResult.Failed, 300), (result, player.CountOf(GameItems.Coins)));
    }

    /// <summary>
    /// The two languages run in opposite directions, so the layout is checked both ways.
    /// </summary>
    [Theory]
    [InlineData("en")]
    [InlineData("ar")]
    public void The_arrow_beside_a_button_at_the_edge_is_in_view(string language)
    {
        using var player = new Player();
        player.Host.Canvas.Language = language;
        player.Host.Resize(1600, 900);
        var button = player.ButtonOf(GameItems.MoreBelt);
        button.SetActiveHintMode(true);
        player.Host.Step(2);

        // The hint mode adds the arrow as the button's last child.
        var arrow = button.Object.Children[^1].Get<Element>()!.ViewBox;
        Assert.True(arrow.Min.X >= 0 && arrow.Max.X <= player.Host.Canvas.ViewSize.X);
    }

    [Fact]
    public void A_temporary_trick_is_free_once_in_a_level()
    {
        var quests = new QuestLog();
        using var player = Start(project => project.Bind(quests));
        player
            .Host.Get<ItemManager>()
            .Apply(new(TransactionType.Free, new UnlimitedPack(GameItems.MoreBelt, 3600), "test"));
        var button = player.ButtonOf(GameItems.MoreBelt);
        Assert.Equal(State.Free, button.CurrentState);

        Press(player, GameItems.MoreBelt);
        // The stock is still 2, and the button already asks for a normal use although the hour of
        // free use has not run out: the level's free use is gone.
        Assert.Equal((State.Available, 2), (button.CurrentState, player.CountOf(GameItems.MoreBelt)));
        Assert.Single(player.Host.Events("free_item_spend"));
        Assert.Single(quests.OfType<DailyQuestSpendItemTaskResult>(), spent =>
            spent.Pack.Reference == GameItems.MoreBelt
        );
        // Lets the first use finish, since a press during it would not count.
        player.Host.Step(150);
        Press(player, GameItems.MoreBelt);
        Assert.Equal(1, player.CountOf(GameItems.MoreBelt));

        // Entering a level again renews the free use.
        player.EnterLevel();
        Assert.Equal(State.Free, player.ButtonOf(GameItems.MoreBelt).CurrentState);
    }

    [Fact]
    public void A_battle_pass_bought_during_a_level_makes_every_booster_free()
    {
        var pass = new Pass();
        using var player = Start(project => project.Bind(pass).OnlyFor<object>());

        pass.IsFullActivated = true;
        // The pass raises no signal of its own. The change in coins is what makes the buttons look
        // at their state again.
        player.SetCount(GameItems.Coins, 0);

        Assert.All(player.Host.FindAll<CoreHelperButton>(), button =>
            Assert.Equal((State.Vip, 1), (button.CurrentState, button.Amount))
        );
    }

    [Fact]
    public void Free_boosters_that_bounce_together_sound_once()
    {
        using var player = Start(project => project.Bind(new Pass { IsFullActivated = true }).OnlyFor<object>());
        var mixer = player.Host.Get<Mixer>();
        player.Host.Until(() => mixer.PlayingCount == 1); // Only the music.

        // Both changes come within one frame and make the free buttons bounce, yet only one sound
        // joins the music, giving 2.
        player.SetCount(GameItems.Coins, 1);
        player.SetCount(GameItems.Coins, 2);

        Assert.Equal(2, mixer.PlayingCount);
    }

    /// <summary>
    /// Wealth is 300 coins plus six boosters at 150, so 1200. In the second row 1201 is not reached
    /// and 1200 is, giving 2. In the third no step is reached, so the last applies: 8 slots - 7
    /// would leave 1, MinSlots raises that to 4, and the change is -4. An empty ladder changes
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("{Value:1201,Delta:-1},{Value:1200,Delta:2},{Value:0,Delta:5}", 2)]
    [InlineData("{Value:9000,Delta:1},{Value:5000,Delta:-7}", -4)]
    public void The_ladder_gives_the_first_step_reached_or_else_the_last(string steps, int delta)
    {
        using var content = new ChangedContent(
            "DynamicDifficultyConfig.json",
            $"{{Levels:[{steps}],MinSlots:4,TrickCost:150}}"
        );
        using var player = new Player(device: content.Device);
        player.SetCount(GameItems.Coins, 300);
        Stock(player);
        player.SkipTo(3);

        player.EnterLevel();

        Assert.Equal(player.Level.LevelData.AmountSlots + delta, player.Level.Conveyor.Slots.Count);
    }

    [Fact]
    public void A_player_with_next_to_nothing_gets_one_more_slot_and_keeps_it_on_a_replay()
    {
        using var player = new Player();
        Assert.Equal(player.Level.LevelData.AmountSlots, player.Level.AmountSlots);
        // Leaves the player without coins or boosters, which is what earns the extra slot at the
        // next entry.
        foreach (var item in (Item[])[GameItems.Coins, GameItems.Wand, GameItems.Storage, GameItems.MoreBelt])
            player.SetCount(item, 0);
        player.SkipTo(3);
        player.EnterLevel();
        // The player is now rich, so the extra slot on the replay can only come from the decision
        // made at the first entry.
        player.SetCount(GameItems.Coins, 5000);

        player.EnterLevel();

        Assert.Equal(player.Level.LevelData.AmountSlots + 1, player.Level.Conveyor.Slots.Count);
        Assert.Equal("Assisted", player.Host.EventParameter("global_difficulty"));
    }

    /// <summary>
    /// Covers a value out of range, an empty file, a text that breaks off and a value of the wrong
    /// type.
    /// </summary>
    [Theory]
    [InlineData("HelpersConfig.json", "{\"Helpers\":[{\"Price\":{\"Amount\":-5}}]}")]
    [InlineData("FeatureUnlockSettings.json", "")]
    [InlineData("TemporaryTricksConfig.json", "[")]
    [InlineData("DynamicDifficultyConfig.json", "{\"Levels\":7}")]
    public void A_damaged_configuration_is_logged_and_the_level_still_plays(string file, string text)
    {
        using var content = new ChangedContent(file, text);
        // Launch returns before start-up is over, so the expected message can be announced before
        // the file is read.
        using var player = Player.Launch(device: content.Device);
        player.Host.Expect(file);

        player.WaitForStart();

        Assert.Equal(300, player.CountOf(GameItems.Coins));
        player.Win();
    }

    [Theory]
    [InlineData("\"Slots\": 3", "\"Slots\": \"many\"")]
    [InlineData("\"Helpers\": [", "\"Helpers\": [null,")]
    public void Damaged_boosters_in_the_balance_are_logged_and_cost_nothing(string from, string to)
    {
        const string file = "BalanceConfig.json";
        var shipped = File.ReadAllText(Content.Find().PathOf($"configs/{file}"));
        // The text to replace must match the shipped file to the last space, or the file would
        // stay undamaged.
        using var content = new ChangedContent(file, shipped.Replace(from, to));
        using var player = Player.Launch(device: content.Device);
        player.Host.Expect(file);
        player.WaitForStart();
        Stock(player);
        player.Host.Get<FeatureUnlockManager>().UnlockAll();

        Press(player, GameItems.MoreBelt);

        // The press charges neither coins nor stock when the booster's settings cannot be read.
        Assert.Equal((300, 2), (player.CountOf(GameItems.Coins), player.CountOf(GameItems.MoreBelt)));
        player.Win();
    }

    /// <summary>
    /// The optional callback adds a test's own bindings to the game's services.
    /// </summary>
    static Player Start(Action<DependencyContainer>? more = null)
    {
        var player = new Player(more);
        Stock(player);
        player.Host.Get<FeatureUnlockManager>().UnlockAll();
        return player;
    }

    /// <summary>Gives two of each booster.</summary>
    static void Stock(Player player)
    {
        foreach (var booster in (Item[])[GameItems.Wand, GameItems.MoreBelt, GameItems.Storage])
            player.SetCount(booster, 2);
    }

    /// <summary>
    /// Five steps let the click take hold but are too few for a booster to finish, so a test that
    /// wants a second use has to step further.
    /// </summary>
    static void Press(Player player, ItemReference booster)
    {
        player.Host.Click(player.ButtonOf(booster));
        player.Host.Step(5);
    }

    [Fact]
    public void A_resting_pointer_explains_a_booster_until_it_leaves_or_the_booster_is_used()
    {
        using var player = Start();
        var button = player.ButtonOf(GameItems.MoreBelt);
        // The middle of the button.
        Point(button.Size / 2);
        Assert.True(Shows(player, "trick.conveyor_slot.about"));
        // Far off the button, since the point is given in the button's own coordinates.
        Point(new(0, 900));
        Assert.False(Shows(player, "trick.conveyor_slot.about"));
        // The click brings the pointer back onto the button. Resting there would show the
        // explanation again, so its absence after 90 steps is due to the use.
        Press(player, GameItems.MoreBelt);
        player.Host.Step(90);
        Assert.False(Shows(player, "trick.conveyor_slot.about"));

        void Point(Vector2 at)
        {
            // Converts from the button's coordinates to the view's, then waits long enough for a
            // resting pointer to count.
            player.Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, Vector2.Transform(at, button.ToView)));
            player.Host.Step(90);
        }
    }

    /// <summary>
    /// Compares the text's key and not its words, so the answer does not depend on the language.
    /// </summary>
    static bool Shows(Player player, string key) => player.Host.FindAll<Label>().Exists(label => label.Key == key);

    sealed class Pass : IBattlepassGlobalManager
    {
        public bool IsPartlyActivated => false;
        /// <summary>
        /// Settable, so that a test can activate the pass in the middle of a level.
        /// </summary>
        public bool IsFullActivated { get; set; }
    }

    /// <summary>
    /// Keeps the results in the order they arrive, so a test can search the handler itself as a
    /// list.
    /// </summary>
    sealed class QuestLog : List<IQuestResult>, IQuestTaskHandler
    {
        public void HandleResult(IQuestResult result) => Add(result);
    }
}
