using System.Numerics;
using Engine.Graphics;
using Game.Adverts;
using Game.Core.UI;
using Game.Items;
using Game.Progression;
using Game.Settings;
using Kernel.Configs;
using Kernel.Level;
using Xunit;

namespace Game.Tests.Core;

public sealed class LoseFlowTests
{
    const int Losable = 4;

    [Fact]
    public void The_loss_is_recorded_before_the_level_is_left()
    {
        var published = new LossListener();
        using var player = Player.InLevel(Losable, project => project.Bind(published));
        player.Jam();
        player.Host.Until(() => player.Host.FindAll<LastChanceTooltipContent>().Count == 1);
        Assert.False(player.Host.Get<WindowManager>().IsAnyShown);
        player.WaitFor("level.lost.name");
        player.Host.Click("level.lost.again");
        player.WaitForLevel();

        Assert.Equal("conveyor_space", player.Host.Events("prelose_tooltip").Single()["reason"]);
        Assert.Equal("conveyor_space", player.Host.Events("level_loss").Single()["source"]);
        Assert.False(published.WasSwitching.Single());
        Assert.Equal((4, 1, "try_again_link"), (player.Lives.CurrentLives, player.Level.Attempt, player.Level.Source));
    }

    [Fact]
    public void Only_the_first_revive_is_free_and_later_ones_cost_more_until_none_is_left()
    {
        using var player = Player.AtHome(Losable);
        player.WaitForLevel();
        player.Give(GameItems.Coins, 3700);
        foreach (
            var (button, coins) in new[]
            {
                ("core.lose.free", 4000),
                ("core.lose.revive", 2400),
                ("core.lose.revive", 0),
            }
        )
        {
            var before = player.Coins;
            Lose(player, button);
            player.Host.Press(Key.Escape);
            if (button != "core.lose.free")
                player.Host.Press(Key.Enter); // Spends no coins.
            Assert.Equal(before, player.Coins);
            player.Host.Click(button);
            player.Host.Until(() => !player.Host.Get<WindowManager>().IsAnyShown);
            Assert.Equal(coins, player.Coins);
        }
        Assert.Empty(player.Results);

        Lose(player, "core.lose.text.no_revive");
        player.Host.Click(player.Host.Find<CloseCross>());
        player.WaitForHome();
        Assert.Equal("3", player.Host.Events("level_loss").Single()["revive"]);
        Assert.Equal(4, player.Lives.CurrentLives);
    }

    [Fact]
    public void Clicks_still_meant_for_the_level_buy_no_revive()
    {
        using var player = Player.InLevel(Losable);
        player.Give(GameItems.Coins, 3700);
        var before = player.Coins;
        player.WinLose.Lose("test").Forget();
        player.Host.Until(() => player.Sees("core.lose.revive"));
        for (var i = 0; i < 8; i++)
            player.Host.Click(player.Host.FindAll<Label>().First(label => label.Key == "core.lose.revive"));
        player.Host.Step(30);
        Assert.Equal(before, player.Coins);

        player.Host.Click("core.lose.revive");
        player.Host.Until(() => !player.Host.Get<WindowManager>().IsAnyShown);
        Assert.True(player.Coins < before);
    }

    [Fact]
    public void Clicks_still_meant_for_another_try_use_no_booster()
    {
        using var player = Player.InLevel(11);
        player.Host.Resize(720, 1280);
        player.SetCount(GameItems.MoreBelt, 2);
        player.WinLose.Lose("test").Forget();
        player.GiveUp();
        var again = player.Host.Find<Button>(button => button.Key == "level.lost.again").ViewBox;
        var (min, max) = player.ButtonOf(GameItems.MoreBelt).ViewBox;
        var at = new Vector2((min.X + max.X) / 2, (again.Min.Y + max.Y) / 2);

        for (var clicks = 0; clicks < 15; clicks++)
        {
            player.Host.Click(at);
            player.Host.Step(12);
        }
        Assert.Equal((1, 2), (player.Level.Attempt, player.CountOf(GameItems.MoreBelt)));

        player.Host.Step(30);
        player.Host.Click(at);
        Assert.Equal(1, player.CountOf(GameItems.MoreBelt));
    }

    [Fact]
    public void A_balance_without_revive_prices_still_offers_another_try()
    {
        using var player = Player.InLevel(Losable);
        player.Get<BalanceConfig>().ReviveSettings.RevivePrices.Clear();
        player.Get<BalanceConfig>().ReviveSettings.ReviveUnlimited = true;
        Lose(player, "core.lose.text.no_revive");
        player.Host.Press(Key.Enter);
        player.WaitForLevel();
        Assert.Equal(1, player.Level.Attempt);
    }

    [Fact]
    public void The_coin_button_is_dead_while_an_advert_plays()
    {
        var adverts = new ScriptedAdverts();
        using var player = Player.InLevel(Losable, project => project.Bind(adverts).OnlyFor<object>());
        Lose(player, "core.lose.advert");
        player.Host.Click("core.lose.advert");
        player.Host.Click("core.lose.revive");
        player.Host.Click(player.Host.Find<CloseCross>());
        adverts.Playing.SetResult(AdvertResult.Success);
        player.Host.Until(() => !player.Host.Get<WindowManager>().IsAnyShown);
        Assert.Equal((300, 1), (player.Coins, player.Level.Revives));

        Lose(player, "core.lose.revive");
        Assert.False(player.Sees("core.lose.advert"));
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1024, 768)]
    [InlineData(1366, 768)]
    public void No_revive_is_sold_where_another_window_offers_another_try(int width, int height)
    {
        using var player = Player.InLevel(Losable);
        player.Host.Resize(width, height);
        var plain = Show(LoseReasonType.HardLock);
        var warning = Show(LoseReasonType.HardLock, LoseRoots.Modules, LoseRoots.Bottom);
        var final = Show(LoseReasonType.ForceRetry, LoseRoots.Bottom);

        Assert.True(warning.Top > plain.Top + 10);
        Assert.Equal(plain.Revive, warning.Revive, 10f);
        Assert.Equal(plain.Again, warning.Again, 1f);
        Assert.Equal(plain.Again, final.Again, 1f);

        (float Top, float Revive, float Again) Show(LoseReasonType reason, params string[] roots)
        {
            var modules = roots.Select((root, i) => new UIModuleInjection(nameof(NoConnectionIcon), root, $"{i}"));
            var price = new ConsumablePack(GameItems.Coins, 1000);
            var windows = player.Host.Get<WindowManager>();
            var window = windows.Show(new LoseWindowModel(Losable, price, reason, Difficulty.Normal, [.. modules]));
            var frame = player.WaitForWindow();
            var shown = (frame.Root.ViewBox.Max.Y, HeightOf("core.lose.revive"), HeightOf("level.lost.again"));
            window.Destroy();
            player.Host.Step();
            return shown;
        }

        float HeightOf(string key) =>
            player.Host.FindAll<Button>().Find(button => button.Key == key)?.ViewBox.Min.Y ?? 0;
    }

    [
        Theory,
        InlineData(1, Locale.EN, 1366, 768, 1),
        InlineData(4, Locale.EN, 1366, 768, 0),
        InlineData(4, Locale.AR, 1366, 768, 0),
        InlineData(4, Locale.EN, 720, 1280, 0)
    ]
    public void Many_warnings_hide_the_buttons_that_they_would_cut(
        int warnings,
        Locale locale,
        int width,
        int height,
        float alpha
    )
    {
        using var player = Player.InLevel(40);
        player.Host.Get<ILocalizationManager>().SetNewLocale(locale);
        player.Host.Resize(width, height);
        var modules = Enumerable
            .Range(0, warnings)
            .Select(i => new UIModuleInjection(nameof(NoConnectionIcon), LoseRoots.Modules, $"{i}"));
        var reason = LoseReasonType.HardLock;
        player
            .Host.Get<WindowManager>()
            .Show(new LoseWindowModel(40, new(GameItems.Coins, 1000), reason, Difficulty.Normal, [.. modules]));
        player.WaitForWindow();
        Assert.Equal(alpha, player.Host.Find<SettingsButton>().Alpha);
        Assert.Equal(alpha, player.Host.Find<SpeedUpToggle>().Alpha);
    }

    [Theory]
    [InlineData(false, false, "lose_screen try_again")]
    [InlineData(true, false, "lose_screen missed_benefits try_again")]
    [InlineData(false, true, "lose_screen missed_benefits missed_benefits try_again")]
    [InlineData(true, true, "lose_screen missed_benefits try_again")]
    public void Giving_up_warns_of_what_features_would_lose(bool hasModule, bool hasState, string windows)
    {
        using var player = Player.InLevel(Losable, project => project.Bind(new Stakes(hasModule, hasState)));
        player.WinLose.Lose("test").Forget();
        player.GiveUpAndRetry();
        player.WaitForLevel();

        Assert.Equal(
            windows,
            string.Join(' ', player.Host.Events("lose_screen_show").Select(shown => shown["reason"]))
        );
        Assert.Equal(["level_loss"], player.Results);
    }

    [Fact]
    public void Coins_from_the_shop_buy_the_revive_on_the_last_warning()
    {
        using var player = Player.InLevel(Losable, project => project.Bind(new Stakes(true, true)));
        player.Give(GameItems.Coins, -player.Coins);
        Lose(player, "core.lose.revive");
        player.Host.Click(player.Host.Find<CloseCross>());
        player.Host.Until(() => player.Host.Events("lose_screen_show").Count() == 2);
        player.WaitFor("core.lose.revive");
        player.Host.Click("core.lose.revive");
        player.WaitFor("bank.shelf.coins");
        player.Give(GameItems.Coins, 5000);
        player.Host.Until(() => !player.Host.Loop.Input.IsBlocked);
        player.Host.Press(Key.Escape);
        player.WaitFor("core.lose.revive");
        player.Host.Click("core.lose.revive");
        player.Host.Until(() => !player.Host.Get<WindowManager>().IsAnyShown);

        Assert.Equal((1, 5), (player.Level.Revives, player.Lives.CurrentLives));
        Assert.Empty(player.Results);
    }

    [Fact]
    public void After_the_last_life_a_refill_is_bought_and_play_goes_on()
    {
        using var player = Player.InLevel(Losable);
        player.Give(GameItems.Lives, -4);
        Lose(player, "core.lose.revive");
        player.Host.Click("level.lost.again");
        player.WaitFor("lives.restore.buy");
        player.Host.Click("lives.restore.buy");
        player.Host.Step(60);
        player.Host.Click("level.lost.again");
        player.WaitForLevel();

        Assert.Equal((0, 5, 1), (player.Coins, player.Lives.CurrentLives, player.Progression.LoseStreak));
        Assert.Equal("5", player.Host.Events("lives_restore_success").Single()["accrued_count"]);
    }

    [Fact]
    public void A_destroyed_lose_window_leads_home()
    {
        var published = new LossListener();
        using var player = Player.InLevel(Losable, project => project.Bind(published));
        Lose(player, "core.lose.revive");
        published.Window!.Destroy();
        player.WaitForHome();
        Assert.Equal(["level_loss"], player.Results);
    }

    [Fact]
    public void A_soft_lock_waits_anew_after_a_pause_and_a_newer_lock_replaces_it()
    {
        using var player = Player.InLevel(Losable);
        player.Level.ChangeLockedState(LockedValue.LoseSoft, withNotifier: true);
        player.Host.Step(150);
        player.Host.Loop.Raise(ApplicationEvent.Unfocus);
        player.Host.Step(5);
        player.Host.Loop.Raise(ApplicationEvent.Focus);
        player.Host.Step(150);
        Assert.Empty(player.Host.Events("prelose_tooltip"));
        player.Host.Step(60);
        Assert.Equal("hardlock", player.Host.Events("prelose_tooltip").Single()["reason"]);

        player.Level.ChangeLockedState(LockedValue.LoseBomb, withNotifier: true);
        player.WaitFor("core.lose.title.bomb");
        Assert.Empty(player.Host.FindAll<LastChanceTooltipContent>());
        player.Host.Step(900);
        Assert.Single(player.Host.Events("lose_screen_show"));
    }

    [Fact]
    public void Staying_keeps_the_life_and_a_restart_without_lives_leads_home()
    {
        using var player = Player.InLevel(Losable);
        player.Give(GameItems.Lives, -4);
        player.WinLose.Exit("test").Forget();
        player.Host.Click("quit.btn.no");
        player.Host.Step(60);
        Assert.True(player.Lives.HasTransientLives());

        player.WinLose.Retry("test").Forget();
        player.Host.Click("settings.confirmation.btn.retry");
        player.WaitFor("lives.restore.buy");
        player.Host.Press(Key.Escape);
        player.WaitForHome();
        Assert.Equal(["level_exit"], player.Results);
    }

    [Fact]
    public void A_life_from_an_advert_restarts_the_level_even_if_the_next_advert_is_dismissed()
    {
        var adverts = new ScriptedAdverts();
        using var player = Player.InLevel(Losable, project => project.Bind(adverts).OnlyFor<object>());
        player.Give(GameItems.Lives, -4);
        player.WinLose.Retry("test").Forget();
        player.Host.Click("settings.confirmation.btn.retry");
        player.WaitFor("lives.restore.advert");
        player.Host.Click("lives.restore.advert");
        adverts.Playing.SetResult(AdvertResult.Success);
        player.Host.Click(RewardScreenModel.DefaultFooter);
        player.Host.Until(() => player.Lives.CurrentLives == 1);
        player.Host.Click("lives.restore.advert");
        adverts.Playing.SetResult(AdvertResult.Dismiss);
        player.Host.Step(5);
        player.Host.Press(Key.Escape);
        player.WaitForLevel();

        Assert.Equal("test", player.Level.Source);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Random_presses_give_each_level_one_result_and_leave_no_blocker(int seed)
    {
        using var player = Player.InLevel(Losable);
        var random = new Random(seed);
        player.Give(GameItems.Coins, 5000);
        for (var i = 0; i < 250; i++)
        {
            if (player.IsAtHome && !player.Host.Get<WindowManager>().IsAnyShown)
            {
                player.Give(GameItems.Lives, 1);
                player.WaitForLevel();
            }
            var buttons = player.Host.FindAll<Pressable>().FindAll(IsPartOfEnding);
            if (
                random.Next(6) == 0
                && InjectionContext.Instance.Container?.TryGet<IGameplayWinLoseManager>() is { } level
            )
                random
                    .GetItems<Func<string, Task>>([level.Win, level.Lose, level.Lose, level.Retry, level.Exit], 1)[0](
                        "test"
                    )
                    .Forget();
            else if (buttons.Count == 0 && random.Next(3) == 0 && player.Host.FindAll<SettingsButton>() is [var pause])
                player.Host.Click(pause);
            else if (buttons.Count > 0)
                player.Host.Click(buttons[random.Next(buttons.Count)]);
            player.Host.Step(random.Next(1, 30));
        }
        player.Host.Until(() => !player.Host.Loop.Input.IsBlocked);

        var events = player.Host.EventNames("level_").Skip(1).ToList();
        Assert.True(events.Count > 10);
        Assert.All(events.Index(), e => Assert.Equal(e.Index % 2 == 0, e.Item == "level_start"));

        static bool IsPartOfEnding(Pressable button) => button.Object.FindInParents<WindowFrame>() != null;
    }

    static void Lose(Player player, string expectedText)
    {
        player.WinLose.Lose("test").Forget();
        player.WaitFor(expectedText);
    }

    sealed class LossListener
    {
        [Inject]
        readonly IGameStateManager _states = null!;

        public List<bool> WasSwitching { get; } = [];
        public WindowModel? Window { get; private set; }

        [EventHandler(ProgressionEvent.PUBLISH)]
        void OnPublish(ProgressionEvent e)
        {
            if (e.LoseStreak > 0)
                WasSwitching.Add(_states.IsSwitching);
        }

        [EventHandler(WindowEvent.SHOW_COMPLETION)]
        void OnWindow(WindowModel model) => Window = model;
    }

    /// <summary>Also adds something below the warnings, as offers do, of which nobody needs to be warned.</summary>
    sealed class Stakes(bool hasModule, bool hasState) : IInjectionProvider
    {
        public IEnumerable<IUIModuleInjection> GetInjections(string context)
        {
            if (context == LoseRoots.Modules && hasModule || context == LoseRoots.State && hasState)
                yield return new UIModuleInjection(nameof(NoConnectionIcon), context, "stake");
            if (context == LoseRoots.Modules)
                yield return new UIModuleInjection(nameof(NoConnectionIcon), LoseRoots.Bottom, "offer");
        }
    }
}
