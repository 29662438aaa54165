using Engine.Graphics;
using Game.Adverts;
using Game.Core;
using Game.Economy.Adverts;
using Game.Economy.Bank;
using Game.Economy.Offers;
using Game.Items;
using Game.Lives;
using Game.Services.Kestrane;
using Kernel.Session;
using Xunit;
using static Game.Economy.Tests.Adverts.AdvertPlayer;

namespace Game.Economy.Tests.Adverts;

public class RewardedAdvertTests
{
    const string Lives = "rewarded_lives",
        Shop = "rewarded_bank";

    [Fact]
    public void A_watched_card_pays_a_life_and_one_closed_early_pays_nothing()
    {
        using var player = Player.AtHome(UnlockLevel - 1);
        var host = player.Host;
        Assert.Empty(host.Get<AdvertManager>().Placements);
        player.SkipTo(UnlockLevel);
        player.GoHome();
        player.SetCount(GameItems.Lives, 2);
        host.Get<WindowManager>().Show(new LivesRestoreWindowModel("test", silent: true));

        host.Click("lives.restore.advert");
        player.CloseCardEarly();
        Assert.Equal(2, player.CountOf(GameItems.Lives));

        host.Step(5);
        host.Click("lives.restore.advert");
        player.WatchCard();
        player.Collect();
        Assert.Equal(3, player.CountOf(GameItems.Lives));
        Assert.Equal(
            "display click watch watch_failure click watch watch_success",
            string.Join(' ', host.EventNames("advert_placement_")).Replace("advert_placement_", "")
        );
        Assert.Equal(1, host.Get<IAdvertStatistics>().WatchedCount);
        Assert.Equal("Default", host.EventParameter("global_ad_segment"));
    }

    [Fact]
    public void In_a_level_cards_pay_a_booster_a_revive_and_a_bigger_win_while_the_stopwatch_stands()
    {
        using var player = Player.AtHome(UnlockLevel);
        var host = player.Host;
        host.Get<IProfileManager>().Get<CoreLoseProfile>().LoseForFreeRevive = true;
        player.SetCount(GameItems.MoreBelt, 0);
        player.WaitForLevel();
        var (coins, slots) = (player.CountOf(GameItems.Coins), player.Level.AmountSlots);
        var stopwatch = player.Get<GamePlayStopWatch>();

        host.Click(player.ButtonOf(GameItems.MoreBelt));
        host.Click("trick.advert");
        var elapsed = stopwatch.Elapsed;
        host.Step(120);
        Assert.Equal(elapsed, stopwatch.Elapsed);
        player.WatchCard();
        host.Until(() => player.Level.AmountSlots > slots && !stopwatch.Paused);
        host.Step(120);

        player.Get<IGameplayWinLoseManager>().Lose("test").Forget();
        host.Click("core.lose.advert", frames: 1500);
        player.WatchCard();
        host.Until(() => player.Level.Revives == 1);
        host.Step(120);
        Assert.Equal(coins, player.CountOf(GameItems.Coins));

        player.Get<IGameplayWinLoseManager>().Win("test").Forget();
        host.Click("level.won.multiply", frames: 1500);
        var won = player.CountOf(GameItems.Coins) - coins;
        player.WatchCard();
        host.Until(() => player.CountOf(GameItems.Coins) == coins + 2 * won);
        Assert.True(won > 0);
    }

    [Fact]
    public void The_first_rewarded_advert_can_be_served_by_an_interstitial()
    {
        using var calendar = new TestCalendar(new DateTime(2024, 1, 1)).SetParameters(
            SampleAdverts.Parameters.Replace(
                "\"BannerAdUnit\"",
                "\"RewardedSubstitutionClickCount\": 1, \"BannerAdUnit\""
            )
        );
        using var player = Player.AtHome(UnlockLevel, calendar.Install);

        var placement = (RewardedPlacement)player.Placement(Lives)!;
        foreach (
            var (reason, button) in new[] { ("substitute", "ads.card.continue"), ("limit_reached", "ads.card.collect") }
        )
        {
            placement.ShouldSubstituteWithInterstitial(out var decided);
            Assert.Equal(reason, decided);
            var watch = placement.Watch();
            player.WatchCard(button);
            Assert.Equal(AdvertResult.Success, ResultOf(player, watch));
        }

        Assert.Equal(
            ["interstitial", "rewarded"],
            player.Host.Events("advert_placement_watch").Select(e => e["ad_type"])
        );
        Assert.Equal(2, player.Journal.GetWatchCount(AdvertType.Rewarded));
    }

    [Fact]
    public void A_watched_advert_succeeds_when_the_offer_after_it_is_cancelled()
    {
        var offers = new PendingOffer();
        using var player = Player.AtHome(UnlockLevel, project => project.Bind(offers).OnlyFor<RewardedPlacement>());
        var watch = player.Placement(Lives)!.Watch();
        player.WatchCard();
        Assert.False(watch.IsCompleted);

        offers.Window!.HideCompletion.TryCancel();

        Assert.Equal(AdvertResult.Success, ResultOf(player, watch));
    }

    [Fact]
    public void The_shop_entry_counts_down_and_its_daily_cap_holds_across_a_restart()
    {
        using var game = new Installation();
        var player = game.Start();
        game.Wait(TimeMachine.ClosestMidnight().AddHours(1) - TimeMachine.Now());
        player.SkipTo(UnlockLevel);
        player.GoHome();
        var coins = player.CountOf(GameItems.Coins);
        player.Host.Click(player.Host.Find<BankSwitchButton>());
        player.WaitFor<BankWindow>();
        var button = player.Host.Find<AdvertPlacementView>();
        button.Object.FindInParents<ScrollArea>()!.ScrollTo(button);

        for (var i = 0; i < 3; i++)
        {
            player.Host.Until(() => button.Status == AdvertStatus.Ready);
            player.Host.Click("ads.watch");
            player.WatchCard();
            player.Collect();
            Assert.Equal(i < 2 ? AdvertStatus.Timeout : AdvertStatus.Disabled, button.Status);
            Assert.InRange(button.Placement!.Timeout, i < 2 ? 580 : 0, i < 2 ? 600 : 0);
            game.Wait(TimeSpan.FromMinutes(10));
        }
        Assert.Equal(coins + 75, player.CountOf(GameItems.Coins));

        game.Quit();
        player = game.Start();
        Assert.Equal(AdvertStatus.Disabled, player.StatusOf(Shop));
        TimeMachine.Timelapse = 23 * TimeMachine.HOUR_IN_S;
        Assert.Equal(AdvertStatus.Ready, player.StatusOf(Shop));
    }

    [Fact]
    public void A_token_pays_without_a_card_and_enters_the_history_but_not_the_counters()
    {
        using var player = Player.AtHome(UnlockLevel);
        var token = player.Host.Get<AdvertItems>().Token;
        player.SetCount(token, 1);
        player.Host.Step(30);
        Assert.Single(player.Host.FindAll<TicketAdsWidget>());
        Assert.Equal(AdvertStatus.Instant, player.StatusOf(Lives));

        Assert.Equal(AdvertResult.Success, ResultOf(player, player.Placement(Lives)!.Watch()));

        Assert.Equal((0, AdvertStatus.Ready), (player.CountOf(token), player.StatusOf(Lives)));
        Assert.Equal(1, player.Journal.Count(AdvertType.Rewarded, Lives, AdvertAction.Watch, Period.Today));
        Assert.Equal(0, player.Journal.GetWatchCount(AdvertType.Rewarded));
    }

    [Fact]
    public void A_remote_update_waits_for_the_running_advert()
    {
        using var calendar = new TestCalendar(new DateTime(2024, 1, 1));
        using var player = Player.AtHome(UnlockLevel, calendar.Install);
        var watch = player.Placement(Lives)!.Watch();
        Assert.Equal(AdvertResult.Failure, ResultOf(player, player.Placement(Lives)!.Watch()));
        Assert.Equal(AdvertResult.Failure, ResultOf(player, player.Placement(Shop)!.Watch()));

        calendar.SetParameters("""{"advert_disabled": true}""");
        player.Host.Get<KestraneManager>().ForcePush();
        player.Host.Until(() => !player.Host.Get<AdvertRepository>().Enabled);
        player.WatchCard();

        Assert.Equal(AdvertResult.Success, ResultOf(player, watch));
        player.Host.Step();
        Assert.Null(player.Placement(Lives));
    }

    [Fact]
    public void A_change_of_state_closes_the_card_and_frees_the_provider()
    {
        using var player = Player.AtHome(UnlockLevel);
        var watch = player.Placement(Lives)!.Watch();
        player.Host.Step(30);

        player.GoHome();

        Assert.True(watch.IsCompleted);
        Assert.False(player.SeesCard);
        watch = player.Placement(Lives)!.Watch();
        player.WatchCard();
        Assert.Equal(AdvertResult.Success, ResultOf(player, watch));
    }

    [Fact]
    public void A_failed_showing_is_explained_and_a_failed_load_is_retried()
    {
        using var player = Player.AtHome(UnlockLevel);
        var sdk = player.Host.Get<TipMediationSdk>();
        sdk.FailsToShow = sdk.FailsToLoad = true;

        var watch = player.Placement(Lives)!.Watch();
        player.WaitFor<AlertWindow>();
        player.Host.Press(Key.Escape);

        Assert.Equal(AdvertResult.Failure, ResultOf(player, watch));
        var badge = new AdvertBadge(Lives) { UpdateCheck = true };
        player.Host.Services.InjectTree(badge.Object);
        player.Host.Canvas.Add(badge);
        Assert.Equal((AdvertStatus.Disabled, AdvertBadge.NotReady), (player.StatusOf(Lives), badge.Container.State));
        sdk.FailsToLoad = false;
        player.Host.Until(() => badge.Container.State == AdvertBadge.Ready);
    }

    [Fact]
    public void The_card_still_takes_blocked_input_after_the_admin_panel_was_opened_over_it()
    {
        using var player = Player.AtHome(UnlockLevel);
        using var blocked = player.Host.Loop.Input.Block();
        var watch = player.Placement(Lives)!.Watch();

        player.Host.Press(Key.F1);
        player.Host.Step(30);
        player.Host.Click("Adverts");
        player.Host.Click("Give a token");
        player.Host.Press(Key.Escape);
        player.WatchCard();

        Assert.Equal(AdvertResult.Success, ResultOf(player, watch));
        Assert.Equal(AdvertStatus.Instant, player.StatusOf(Lives));
    }

    [Fact]
    public void A_damaged_journal_is_kept_aside_with_one_error()
    {
        using var game = new Installation();
        game.Write(AdvertJournalKeeper.ADVERT_JOURNAL, """{"Entries": [{"Pla""");
        var player = game.Start("Adverts.json");

        Assert.Equal(0, player.Journal.Count());
        Assert.True(game.Has("Adverts.damaged-1.json"));
    }

    [Fact]
    public void The_journal_drops_old_entries_and_keeps_its_counters()
    {
        using var game = new Installation();
        game.Write(AdvertJournalKeeper.ADVERT_JOURNAL, """{"Counters": {"rewarded": 7}}""");
        var journal = game.Start().Journal;
        Assert.Equal(7, journal.GetCount(AdvertType.Rewarded, AdvertAction.Watch));
        journal.Log(new(AdvertType.Rewarded, "a", AdvertAction.Click), count: true);
        for (var i = 0; i < AdvertJournalKeeper.LIMIT; i++)
            journal.Log(new(AdvertType.Rewarded, i % 2 == 0 ? "a" : "b", AdvertAction.Watch), count: true);
        game.Quit();

        Assert.Contains(
            """{"Counters":{"Rewarded":1007},"ActionCounters":{"Click":{"Rewarded":1},"Watch":{"Rewarded":1007}},"Entries":[{"Placement":"a","Type":0,"Action":1,"Timestamp":""",
            game.Read(AdvertJournalKeeper.ADVERT_JOURNAL)
        );
        journal = game.Start().Journal;
        Assert.Equal(1, journal.GetCount(AdvertType.Rewarded, AdvertAction.Click));
        Assert.Equal(
            [500, 1000, 1000, 0],
            new[] { "a", "a,b", "", "c" }.Select(ids =>
                journal.Count(AdvertType.Rewarded, ids, AdvertAction.Watch, Period.D1)
            )
        );
    }

    static AdvertResult ResultOf(Player player, Task<AdvertResult> watch)
    {
        player.Host.Until(watch);
        return watch.Result;
    }

    sealed class PendingOffer : IOfferMediator
    {
        public IUILifecycle? Window { get; private set; }

        public bool TryProduceOffer(string context, out IUILifecycle? lifecycle)
        {
            lifecycle = Window = new OfferMediatorUILifecycle(context);
            return context == "AdvertRewardedWatched";
        }
    }
}
