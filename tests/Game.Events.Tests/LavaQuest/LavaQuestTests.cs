using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Game.Adverts;
using Game.Events.LavaQuest;
using Game.Home;
using Game.Items;
using Game.Meta.LiveOps;
using Xunit;

namespace Game.Events.Tests.LavaQuest;

public sealed class LavaQuestLifeTests : FeatureLifeTests
{
    public override Type ModelType => typeof(LavaQuestModel);
    protected override string CampaignType => "LavaQuest";
    protected override int Level => 46;
    protected override int Days => 5;
    protected override string[] StartButtons => ["lavaquest.start.button"];
    protected override bool WaitsForStartButton => false;
    protected override string PrizeSource => LavaQuestModel.RewardSource;
    protected override int Prize => 80;

    protected override void Earn(EventGame game)
    {
        var lava = (LavaQuestModel)game.Model!;
        for (var i = 0; i < 3; i++)
            lava.OnLevelWin();
        lava.CurrentState.ParticipantsNumber = 10;
    }
}

public sealed class LavaQuestTests : IDisposable
{
    const string Row = """{"Type": "LavaQuest", "Start": 0, "Every": 1000, "Days": 5}""";
    const string ConfigFile = "LavaQuest/LavaQuestConfig.json";

    readonly EventGame _game = new(typeof(LavaQuestModel), Row);

    HeadlessHost Host => _game.Host;
    LavaQuestModel Lava => (LavaQuestModel)_game.Model!;
    int Paid => _game.PaidBy(LavaQuestModel.RewardSource);

    [Theory]
    [InlineData(1500, 15, 100)]
    [InlineData(1000, 7, 143)]
    [InlineData(50, 100, 1)]
    public void The_pot_is_divided_and_rounded_up(int pot, int winners, int share)
    {
        var stage = new LavaQuestBalanceStage { TotalReward = Reward.Of(new ConsumablePack(GameItems.Coins, pot)) };
        Assert.Equal(share, Assert.IsType<ConsumablePack>(Assert.Single(stage.ShareAmong(winners).Packs)).Amount);
    }

    [Fact]
    public void A_won_stage_shows_all_wins_pays_its_share_and_offers_the_next()
    {
        Join();
        Win(9);
        var winners = Lava.CurrentState.ParticipantsNumber;
        _game.Player.GoHome();
        _game.WaitForWindow();
        Host.Until(() => Shows("3/3") && Shows($"{winners}/100"));
        Lava.Click();
        Host.Until(() => Host.FindAll<LavaQuestRewardScreen>().Count == 1);
        _game.CloseWindows();

        Assert.InRange(winners, 8, 12);
        Assert.Equal((800 + winners - 1) / winners, Paid);
        Assert.Equal(nameof(LavaQuestStageStartWindow), _game.Windows.Last(_game.IsOwn).Template);
        Assert.Equal((1, 0, false), (Lava.CurrentState.Stage, Lava.CurrentState.PlayerScore, Lava.Record.Started));
    }

    [Fact]
    public void A_won_stage_waits_behind_two_other_windows_but_not_for_a_click()
    {
        Join();
        WinStage();
        _game.Windows.Clear();
        Host.Services.Inject(new Crier(Host.Get<IActionQueue>()));
        _game.Player.GoHome();
        Host.Step(120);
        Assert.Empty(_game.Windows.OfType<LavaQuestMainWindowModel>());

        Lava.Click();
        Host.Until(() => Host.FindAll<LavaQuestRewardScreen>().Count == 1, frames: 1500);
        _game.CloseWindows();
        Assert.Single(_game.Windows.OfType<LavaQuestMainWindowModel>());
        Assert.Equal(80, Paid);
    }

    [Fact]
    public void The_end_during_the_last_replay_does_not_pay_twice()
    {
        Join();
        WinStage();
        _game.Player.GoHome();
        _game.WaitForWindow();
        _game.Jump(TimeSpan.FromDays(5));
        _game.CloseWindows();

        Assert.Equal(80, Paid);
        Assert.Null(_game.Model);
    }

    [Fact]
    public void A_replay_that_is_cut_off_is_repeated_and_paid_at_the_next_entry()
    {
        Join();
        WinStage();
        _game.Player.GoHome();
        _game.WaitForWindow();
        _game.Player.EnterLevel();
        Assert.Equal(0, Paid);

        _game.Player.GoHome();
        _game.CloseWindows();
        Assert.Equal(80, Paid);
    }

    [Fact]
    public void A_lost_level_ends_the_round_and_a_new_one_follows_the_rest()
    {
        Join();
        Win(1);
        _game.Player.EnterLevel();
        _game.Player.Jam();
        _game.Player.WaitForWindow();
        Assert.True(Shows("1/3") && Shows("Give up and you are out of Lava Quest!"));
        _game.Player.GiveUpAndRetry();
        _game.Player.WaitForLevel();
        Win(3);
        _game.Player.GoHome();
        _game.WaitForWindow();
        var window = Host.Find<LavaQuestMainWindow>();
        var player = Host.Find<LavaQuestAvatarGroup>().Views[0];
        Host.Until(() => Shows("1/3") && player.IsStanding);
        Host.Until(() => !window.IsInAnimation);
        Assert.False(player.IsStanding);
        _game.CloseWindows();
        Assert.InRange(Lava.CountdownCooldown, 580, 600);

        _game.Jump(TimeSpan.FromMinutes(10));
        _game.Player.GoHome();
        Assert.Equal(nameof(LavaQuestStageStartWindow), _game.WaitForWindow().Template);
        Assert.Equal((0, 0, 100), (Paid, Lava.CurrentState.PlayerScore, Lava.CurrentState.ParticipantsNumber));
    }

    [Fact]
    public void A_kill_in_the_first_level_loses_the_round()
    {
        Join();
        _game.Player.EnterLevel();
        Host.Step(120);
        _game.Installation.Kill();
        _game.Start().Player.GoHome();
        _game.CloseWindows();
        Assert.True(Lava is { IsOnCooldown: true, Record.LostLastMatch: true });
    }

    [Fact]
    public void A_round_that_the_end_cuts_short_is_shown_once_without_a_prize()
    {
        Join();
        _game.Windows.Clear();
        _game.Jump(TimeSpan.FromDays(5));
        _game.CloseWindows();
        _game.Start().CloseWindows();

        Assert.True(Assert.Single(_game.Windows.OfType<LavaQuestMainWindowModel>()).IsExpired);
        Assert.Equal(0, Paid);
    }

    [Fact]
    public void The_button_leads_to_the_end_of_an_event_that_ran_out_on_the_board()
    {
        Join();
        Lava.Click();
        Host.WaitFor<LavaQuestMainWindow>();
        _game.Jump(TimeSpan.FromDays(5));
        Host.Click("event.continue");
        Host.Until(() => _game.Windows.OfType<LavaQuestMainWindowModel>().Any(board => board.IsExpired));
    }

    [Fact]
    public void A_cooldown_that_would_outlast_the_event_ends_it_after_the_prize()
    {
        Join(stage: 2);
        _game.Jump(TimeSpan.FromDays(4.6));
        _game.CloseWindows();
        WinStage();
        Lava.Click();
        Host.WaitFor<LavaQuestRewardScreen>();
        Host.Until(() =>
        {
            Host.Press(Key.Escape);
            return Host.FindAll<LavaQuestRewardScreen>().Count == 0;
        });
        Host.WaitFor<LavaQuestFinalWindow>();
        _game.CloseWindows();

        Assert.Equal(350, Paid);
        Assert.Null(_game.Model);
        Assert.Equal(
            ["lava_quest_stage_complete", "lava_quest_win", "lava_quest_complete"],
            Host.EventNames("lava_quest_")[^3..]
        );
    }

    [Fact]
    public void A_bonus_platform_pays_once()
    {
        Join(stage: 1);
        Win(2);
        Lava.Click();
        _game.WaitForWindow();
        Host.Until(() => !Host.Find<LavaQuestMainWindow>().IsInAnimation);
        Host.Click(Host.Find<AdvertPlacementView>(button => button.Placement?.ID == Lava.Config.AdPlacementId));
        Host.Click("ads.card.collect");
        Host.Step(60);
        _game.CloseWindows();
        Lava.Click();
        _game.WaitForWindow();

        Assert.Equal(1, _game.PaidBy(LavaQuestModel.BonusSource, GameItems.MoreBelt));
        Assert.Empty(Host.FindAll<LavaQuestAdsPlatformView>());
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    public void The_crowd_and_the_platform_stay_at_their_stone_while_the_window_is_turned(int stage, int wins)
    {
        Vector2[] sizes = [new(1280, 720), new(1280, 800), new(720, 1280)];
        Join(stage);
        Win(wins);
        Lava.Click();
        _game.WaitForWindow();
        var window = Host.Find<LavaQuestMainWindow>();
        for (var frame = 0; window.IsInAnimation; frame++)
        {
            Host.Canvas.WindowSize = sizes[frame / 9 % sizes.Length];
            Host.Step();
        }

        var stone = Host.Find<LavaQuestStageGroupView>().GetCheckpointView(wins);
        foreach (var size in sizes)
        {
            Host.Canvas.WindowSize = size;
            Host.Step();
            var player = FromStone(Host.Find<LavaQuestAvatarGroup>().Views[0]);
            Assert.Equal(0, player.X, 1f);
            Assert.InRange(player.Y, 0, 100);
            var platform = Host.Find<LavaQuestAdsPlatformView>();
            Assert.InRange(FromStone(platform).Length(), 150, 350);
            var raft = platform.Object.Find<IdleFigure>()!;
            Assert.All(Host.FindAll<LavaQuestCheckpointView>(), other => Assert.False(Covers(raft, other)));
        }

        Vector2 FromStone(Element part) => CenterOf(part) - CenterOf(stone);

        // The corners of both are round.
        static bool Covers(Element raft, Element stone)
        {
            var (a, b) = (raft.ViewBox, stone.ViewBox);
            var common = Vector2.Min(a.Max, b.Max) - Vector2.Max(a.Min, b.Min);
            return Math.Min(common.X, common.Y) > 15;
        }
    }

    [Fact]
    public void The_prize_lands_on_a_counter_in_view_though_the_board_closes_and_the_window_is_turned()
    {
        Join();
        Host.Resize(1280, 720);
        WinStage();
        Lava.Click();
        Host.Until(() => Host.FindAll<RewardCardView>().Count > 0, 1200);
        Host.Step(60);
        Host.Click("Collect");
        Host.Until(() => Coins().Count > 0);
        Host.Until(() => Host.FindAll<LavaQuestMainWindow>().Count == 0);
        Host.Canvas.WindowSize = new(720, 1280);
        var last = Vector2.Zero;
        for (var flying = Coins(); flying.Count > 0; flying = Coins())
        {
            last = CenterOf(flying[^1]);
            Host.Step();
        }
        var counter = Assert.Single(Host.FindAll<ItemWidget>(), counter => counter.IsInFront);
        Assert.InRange(Vector2.Distance(last, CenterOf(counter)), 0, 200);

        List<ProjectileItemView> Coins() => Host.FindAll<ProjectileItemView>();
    }

    [Fact]
    public void A_declined_round_is_offered_again_only_after_half_an_hour()
    {
        _game.StartAtHome(46).WaitForWindow();
        _game.CloseWindows();
        Win(1);
        _game.Player.GoHome();
        _game.CloseWindows();
        Assert.Single(_game.Windows, _game.IsOwn);
        Assert.Equal(0, Lava.CurrentState.PlayerScore);

        _game.Jump(TimeSpan.FromMinutes(31));
        _game.Player.GoHome();
        _game.WaitForWindow();
    }

    [Fact]
    public void No_round_starts_and_no_result_is_shown_offline()
    {
        // With the built-in manifest, the game counts as online.
        var manifest = (IService?)null;
        using var server = new LoopbackServer(call => manifest!.Answer(call));
        using var game = new EventGame(typeof(LavaQuestModel), Row, project =>
        {
            manifest = project.All<IService>().Find(service => service.Name == "manifest");
            server.Install(project, "Kestrane");
        });
        game.StartAtHome(46).WaitForWindow();
        var lava = (LavaQuestModel)game.Model!;
        SetOnline(false);
        game.Host.Click("lavaquest.start.button");
        game.Host.Step(60);
        Assert.IsType<AlertWindowModel>(game.Windows[^1]);
        Assert.False(lava.Record.Started);

        SetOnline(true);
        game.CloseWindows();
        lava.Start();
        SetOnline(false);
        game.Jump(TimeSpan.FromDays(5));
        game.CloseWindows();
        Assert.Empty(game.Windows.OfType<LavaQuestMainWindowModel>());

        SetOnline(true);
        game.WaitForWindow();
        Assert.True(Assert.Single(game.Windows.OfType<LavaQuestMainWindowModel>()).IsExpired);

        void SetOnline(bool isOnline) => game.Installation.Device.Platform.IsNetworkReachable = isOnline;
    }

    [Fact]
    public void Eight_wins_a_day_cross_all_three_stages_in_four_runs_of_five()
    {
        Join();
        var progression = (Progression.ProgressionManager)_game.Player.Progression;
        var random = new Random(1);
        Assert.InRange(Enumerable.Range(0, 100).Count(run => Play(firstLevel: 45 + run)), 80, 100);

        bool Play(int firstLevel)
        {
            Lava.CurrentState.Stage = 0;
            Lava.DealRound();
            for (var wins = 0; wins < 5 * 8; )
            {
                if (random.NextDouble() >= (progression.IsLevelHard(firstLevel + wins) ? 0.55 : 0.85))
                {
                    Lava.OnLevelLose();
                    Lava.DealRound();
                    continue;
                }
                wins++;
                Lava.OnLevelWin();
                if (Lava.WinRound() == null)
                    continue;
                if (Lava.LastViewedState.Stage == 2)
                    return true;
                Lava.DealRound();
            }
            return false;
        }
    }

    [Theory]
    [InlineData("\"From\": 15,", "\"From\": 16,", "Stages[0].AvatarsAmount has a gap")]
    [InlineData("\"To\": 100", "\"To\": 99", "AvatarsAmount does not cover 100")]
    [InlineData("\"ViewAmount\": 10", "\"ViewAmount\": 11", "AvatarsAmount must show")]
    [InlineData("\"From\": 8,", "\"From\": 0,", "ParticipantsOnStage has a range below 1")]
    [InlineData("\"MaxLevels\": 6", "\"MaxLevels\": 20", "Stages[2].MaxLevels")]
    [InlineData(", \"Red\"", "", "ChestSmallSprites")]
    public void Refuses_a_bad_campaign(string from, string to, string error)
    {
        var text = File.ReadAllText(Path.Combine(_game.Calendar.Folder, ConfigFile));
        _game.Calendar.Write(ConfigFile, text.Replace(from, to));
        Assert.Empty(_game.Start(error).Manager.Controllers);
    }

    [Fact]
    public void A_saved_stage_beyond_a_shortened_list_starts_at_the_first()
    {
        Join();
        Lava.CurrentState.Stage = Lava.LastViewedState.Stage = 7;
        _game.Start().WaitForWindow();
        Assert.Equal((0, 0), (Lava.CurrentState.Stage, Lava.LastViewedState.Stage));
    }

    [Fact]
    public void The_start_notification_comes_once_and_the_other_only_in_a_round()
    {
        _game.StartAtHome(46).WaitForWindow();
        var producer = Host.Get<LavaQuestNotificationProducer>();
        Assert.Equal("lavaquest.notif1", Assert.Single(producer.ProduceNotification()).ID);
        _game.Installation.Wait(TimeSpan.FromHours(3));
        Assert.Empty(producer.ProduceNotification());

        Host.Click("lavaquest.start.button");
        Host.Until(() => Lava.Record.Started);
        Assert.Equal("lavaquest.notif2", Assert.Single(producer.ProduceNotification()).ID);
    }

    public void Dispose() => _game.Dispose();

    static Vector2 CenterOf(Element part) => (part.ViewBox.Min + part.ViewBox.Max) / 2;

    bool Shows(string words) => Host.FindAll<Label>().Exists(label => label.Words == words);

    void Join(int stage = 0)
    {
        _game.StartAtHome(46).WaitForWindow();
        Lava.CurrentState.Stage = stage;
        Host.Click("lavaquest.start.button");
        Host.Until(() => Lava.Record.Started);
        _game.CloseWindows();
    }

    void Win(int levels) => _game.Player.SkipTo(_game.Player.Progression.GlobalLevelID + 1 + levels);

    /// <summary>Wins the stage together with nine others.</summary>
    void WinStage()
    {
        while (!Lava.Record.TargetReached)
            Lava.OnLevelWin();
        Lava.CurrentState.ParticipantsNumber = 10;
    }

    /// <summary>Takes up what may open by itself on the way home.</summary>
    sealed class Crier(IActionQueue queue)
    {
        [EventHandler(GameStateEvent.CHANGED)]
        void OnStateChanged(Type currState)
        {
            for (var i = 0; i < 2 && currState == typeof(MetaState); i++)
                queue.Enqueue("Tutorial", new Announcement());
        }
    }

    sealed class Announcement : QueueAction
    {
        protected override Task Execute(CancellationToken ct) => Task.CompletedTask;
    }
}
