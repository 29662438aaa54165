using Game.Items;
using Game.Meta.Collections;
using Game.Meta.DailyRewards;
using Game.Meta.Quests;
using Game.Meta.RewardBox;
using Game.Progression;
using Game.Quests;
using Xunit;

namespace Game.Events.Tests.Bingo;

public sealed class BingoTaskTests : IDisposable
{
    readonly EventGame _game = BingoGame.Create();

    IEnumerable<int> Progress =>
        _game.Bingo.Cells.TakeWhile(cell => cell.Record.Target == 99).Select(cell => cell.Quest.GetProgress());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_won_level_counts_and_a_restart_ends_the_sitting()
    {
        Begin("no_boosters", "hard_no_boosters", "one_sitting", "leader");
        // The third level is one that can be won without a plan.
        _game.Host.Get<IProfileManager>().Get<ProgressionProfile>().LevelActiveID = 2;
        _game.Player.Win();
        _game.Player.PassWinScreens();
        Assert.Equal([1, 0, 1, 0], Progress);

        _game
            .Host.Get<IQuestTaskDispatcher>()
            .DispatchLevelWin(DailyQuestLevelType.Saga, helpersUsedCount: 1, isLevelHard: true);
        Assert.Equal([1, 0, 2, 0], Progress);
        _game.Start();
        Assert.Equal([1, 0, 0, 0], Progress);
    }

    [Fact]
    public void Mechanics_count_once_also_across_a_restart()
    {
        Begin("mechanics");
        _game.Player.EnterLevel();
        var met = Progress.Single();
        Assert.True(met > 0);
        _game.Start().CloseWindows();
        _game.Player.EnterLevel();
        Assert.Equal([met], Progress);
    }

    [Fact]
    public void A_win_counts_for_the_leader_of_the_league()
    {
        _game.Calendar.SetRows(BingoGame.Row, """{"Type": "Leagues", "Start": 0, "Every": 7, "Days": 7}""");
        Begin("leader");
        var league = _game.Host.Get<Competitions.Tournaments.TournamentManager>().Model!;
        _game.Grant(new ConsumablePack(league.Config.ScoreConfigs[0].ScoreReference, 100_000));
        _game.Host.Until(() => league.PlayerActualPlace == 1, frames: 6000);
        _game.ReportWin();
        Assert.Equal([1], Progress);
    }

    [Fact]
    public void Starts_count_once_a_day_and_a_skipped_day_breaks_the_streak()
    {
        Begin("logins", "login_streak");
        foreach (var (days, all, streak) in new[] { (0, 1, 1), (0, 1, 1), (1, 2, 2), (2, 3, 1) })
        {
            _game.Installation.Wait(TimeSpan.FromDays(days));
            _game.Start();
            Assert.Equal([all, streak], Progress);
        }
    }

    [Fact]
    public void Savings_follow_the_balance_and_unlimited_time_adds_up()
    {
        Begin("coins", "unlimited_lives");
        foreach (var (change, progress) in new[] { (5, 5), (-3, 2), (-10, 0), (9, 1) })
        {
            _game.Grant(new ConsumablePack(GameItems.Coins, change));
            Assert.Equal([progress, 0], Progress);
        }
        _game.Grant(new UnlimitedPack(GameItems.Lives, 90));
        _game.Start().Grant(new UnlimitedPack(GameItems.Lives, 90));
        _game.Grant(new ConsumablePack(GameItems.Coins, 1));
        Assert.Equal([2, 3], Progress);
    }

    [Fact]
    public void Play_time_is_read_when_the_card_opens()
    {
        Begin("play_time");
        _game.Jump(TimeSpan.FromMinutes(7));
        Assert.Equal([0], Progress);
        _game.OpenCard();
        Assert.Equal([7], Progress);
    }

    [Fact]
    public void The_last_gift_of_the_weekly_quests_day_counts()
    {
        _game.Calendar.SetRows(BingoGame.Row, """{"Type": "WeeklyQuest"}""");
        Begin("weekly_quest");
        // One event introduces itself at a time.
        _game.Player.GoHome();
        _game.CloseWindows();
        var week = _game.Host.Get<WeeklyQuestManager>().Model!;
        foreach (var quest in week.Record.Quests)
            quest.Complete = true;
        week.ShowWindow(isAuto: false);
        _game.CloseWindows();
        Assert.Equal([1], Progress);
    }

    [Fact]
    public void A_finished_building_and_a_gift_of_the_album_count()
    {
        Begin("buildings", "album");
        for (var i = 0; i < 6; i++)
            _game.Player.Progression.LevelWin(checkGroup: false);
        _game.Player.GoHome();
        for (var i = 0; i < 8; i++)
            _game.CloseWindows();
        _game.Host.Get<MetaCollectionsManager>().TryGetReward("Collection_1", free: true).Forget();
        _game.CloseWindows();
        Assert.Equal([1, 1], Progress);
    }

    [Fact]
    public void The_events_of_other_features_count()
    {
        Begin("daily_rewards", "reward_box", "daily_race");
        Event[] events =
        [
            new DailyRewardEvent(DailyRewardEvent.CHAIN_REWARD_COLLECTED),
            new DailyRewardEvent(DailyRewardEvent.FREE_REWARD_COLLECTED),
            new SignalEvent(RewardBoxEventSignal.REVEAL),
            new EventCounterEvent(
                EventCounterEvent.EventCompleted,
                1,
                new LiveopsEventData(nameof(Game.Events.DailyLevels.DailyLevelsModel))
            ),
            new EventCounterEvent(EventCounterEvent.EventCompleted, 1, new LiveopsEventData("FlasksModel")),
            new EventCounterEvent(EventCounterEvent.EventCompleted, 1),
        ];
        Array.ForEach(events, _game.Host.Get<EventDispatcher>().Dispatch);
        Assert.Equal([2, 1, 1], Progress);
    }

    /// <summary>The levels are entered, but their wins are reported by the test, with three minutes and the coins of each.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Eight_wins_a_day_fill_a_line_on_the_third_or_fourth_day(int preset)
    {
        _game.Edit(config => config["Presets"] = new Newtonsoft.Json.Linq.JArray(config["Presets"]![preset]!)).Begin();
        var day = 1;
        for (; day <= 5 && !PlayDay(); day++)
        {
            _game.Installation.Quit();
            _game.Installation.Wait(TimeSpan.FromDays(1));
            _game.Start().CloseWindows();
        }
        Assert.InRange(day, 3, 4);

        bool PlayDay()
        {
            for (var i = 0; i < 8 && _game.Model is { IsActive: true }; i++)
            {
                _game.Player.EnterLevel();
                var containers = _game.Player.Level.AllContainers.Count;
                _game.Installation.Wait(TimeSpan.FromMinutes(3));
                _game.Host.Get<EventDispatcher>().Dispatch(new EventCounterEvent("Core.ContainersRemove", containers));
                _game.Player.Get<IGameplayProgression>().LevelWin();
                _game.Player.Get<Lives.LivesManager>().RecoverLives();
                _game.Grant(new ConsumablePack(GameItems.Coins, 20));
            }
            _game.Player.GoHome();

            // The building takes its time with the new blocks.
            for (var i = 0; i < 8; i++)
                _game.CloseWindows();
            if (_game.Model is { IsActive: true })
                _game.OpenCard();
            _game.CloseWindows();
            return _game.PaidBy("bingo") > 0;
        }
    }

    void Begin(params string[] quests) =>
        _game.WithCells(3, [.. quests.Select(quest => $$"""{"Quest": "{{quest}}", "Target": 99}""")]).Begin();
}
