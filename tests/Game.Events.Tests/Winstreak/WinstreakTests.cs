using System.Numerics;
using Game.Events.Winstreak;
using Game.Items;
using Game.Widgets;
using Xunit;

namespace Game.Events.Tests.Winstreak;

public sealed class WinstreakLifeTests : FeatureLifeTests
{
    public override Type ModelType => typeof(WinstreakModel);
    protected override string CampaignType => "Winstreak";
    protected override int Level => 21;
    protected override string[] StartButtons => ["winstreak.start"];
    protected override bool RepeatsStartWindow => false;
    protected override string[] Signals => [];
    protected override string PrizeSource => WinstreakModel.RewardSource;
    protected override int Prize => 70;

    protected override void Earn(EventGame game) => game.Player.SkipTo(Level + 5);
}

public sealed class WinstreakTests : IDisposable
{
    const string File = "Winstreak/WinstreakConfig.json";

    readonly EventGame _game = new(
        typeof(WinstreakModel),
        """{"Type": "Winstreak", "Start": 0, "Every": 5, "Days": 4}"""
    );

    WinstreakModel Streak => (WinstreakModel)_game.Model!;
    Engine.Testing.HeadlessHost Host => _game.Host;
    int Paid => _game.PaidBy(WinstreakModel.RewardSource);

    [Fact]
    public void The_welcome_opens_once_and_wins_count_only_after_the_start()
    {
        _game.StartAtHome(21).WaitForWindow();
        _game.CloseWindows();
        Play("ww");
        _game.Start().CloseWindows();
        Assert.Single(_game.Windows, _game.IsOwn);

        Host.Click(Host.Find<WinstreakWidget>());
        Host.Click("winstreak.start");
        Host.Step(60);
        Assert.IsType<WinstreakMainScreenModel>(_game.WaitForWindow());
        Assert.Equal(0, Streak.CalculateCurrentPosition());
        Assert.Equal(["winstreak_intro", "winstreak_initiate", "winstreak_display"], Host.EventNames("winstreak_"));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    [InlineData(false, 3)]
    public void Random_play_pays_exactly_the_checkpoints_reached(bool saves, int seed)
    {
        Begin();
        var streak = Streak;
        streak.SaveOnCheckpoints = saves;
        var random = new Random(seed);
        var reached = 0;
        for (var i = 0; i < 40; i++)
        {
            Play(random.Next(8) == 0 ? "l" : "w");
            reached = Math.Max(reached, streak.Record.CurrentCheckpoint);
            if (random.Next(10) > 0)
                continue;
            Assert.Equal(streak.CalculateCurrentPosition(), WatchTrack().BlockCount);
            Assert.Equal(CoinsUpTo(reached), Paid);
            _game.CloseWindows();
        }
        var expected = CoinsUpTo(reached);
        _game.Jump(TimeSpan.FromDays(4));
        _game.CloseWindows();
        Assert.Equal(expected, Paid);
    }

    [Fact]
    public void Without_saved_checkpoints_the_track_climbs_falls_and_climbs_again()
    {
        Begin();
        Streak.SaveOnCheckpoints = false;
        Play("wwwwwlwwww");
        Assert.Equal(5, Streak.CalculateMaxPosition());
        var heights = new List<int> { 0 };
        WatchTrack(track =>
        {
            if (track.BlockCount != heights[^1])
                heights.Add(track.BlockCount);
        });
        Assert.Equal([0, 1, 2, 3, 4, 5, 4, 3, 2, 1, 0, 1, 2, 3, 4], heights);
        Assert.Equal(70, Paid);
    }

    [Fact]
    public void Killed_at_any_moment_of_a_climb_each_gift_arrives_once()
    {
        Begin();
        Play("w");
        WatchTrack();
        _game.CloseWindows();
        Play("wwww");
        Host.Step();
        var before = _game.Player.CountOf(GameItems.Coins);
        var states = _game.Installation.RecordWrites(() => WatchTrack());
        foreach (var files in states.DistinctBy(files => Convert.ToHexString(files[Profile.FILE_NAME])))
        {
            _game.Installation.Files = files;
            _game.Start().CloseWindows();
            Assert.Equal(5, WatchTrack().BlockCount);
            Assert.Equal(before + 70, _game.Player.CountOf(GameItems.Coins));
        }
    }

    [Fact]
    public void A_finished_climb_loses_its_widget_keeps_its_record_and_leaves_its_best_result()
    {
        Begin();
        Play(new('w', 40));
        WatchTrack();
        _game.CloseWindows();
        Assert.DoesNotContain(Host.Get<IWidgetDisplayManager>().GetWidgets(), widget => widget is WinStreakWidgetModel);
        Host.Until(Streak.Campaign.Dispose());
        Assert.True(((WinstreakModel)_game.Start().Model!).IsFinished);

        _game.Jump(TimeSpan.FromDays(5));
        _game.Start().CloseWindows();
        Assert.Equal((34, false), (Streak.Record.BestResult, Streak.Started));
        Assert.Equal(CoinsUpTo(8), Paid);
    }

    [Fact]
    public void Quitting_in_a_level_is_a_loss()
    {
        Begin();
        Play("wwww");
        Host.StartLevel();
        _game.Installation.Quit();
        _game.Start();
        Assert.Equal(2, Streak.CalculateCurrentPosition());
    }

    [Fact]
    public void A_state_change_in_mid_climb_leaves_nothing_behind()
    {
        Begin();
        Play("wwww");
        Streak.Click();
        Host.Step(60);
        Host.StartLevel();
        Assert.Single(Host.FindAll<HUD>());
        Assert.Equal(0, Streak.Record.CollectedCheckpoints);
        _game.Player.GoHome();
        Assert.Equal(4, WatchTrack().BlockCount);
        _game.CloseWindows();
        Assert.Single(Host.FindAll<HUD>());
    }

    [Fact]
    public void The_climb_stays_in_view_while_the_window_is_turned()
    {
        Begin();
        WatchTrack();
        _game.CloseWindows();
        Play("wwwwwww");
        var (frame, sizes) = (0, new Vector2[] { new(1920, 1080), new(720, 1280) });
        var track = WatchTrack(track =>
        {
            if (frame > 60)
                Assert.InRange(track.Token.ViewBox.Max.Y, 0, Host.Canvas.ViewSize.Y);
            if (++frame % 50 == 0)
                Host.Canvas.WindowSize = sizes[frame / 50 % 2];
        });
        Assert.Equal(7, track.BlockCount);
        foreach (var size in sizes)
        {
            Host.Resize((int)size.X, (int)size.Y);
            Assert.Equal(size.X > size.Y, track.IsLying);
            Assert.False(track.IsTokenBehind);
            Assert.InRange(track.Token.ViewBox.Min.X, 0, Host.Canvas.ViewSize.X - 200);
            Assert.InRange(track.Token.ViewBox.Min.Y, 0, Host.Canvas.ViewSize.Y - 200);
        }
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(720, 1280)]
    public void Coins_fly_to_a_counter_that_can_be_seen(int width, int height)
    {
        Begin();
        Host.Resize(width, height);
        Play(new('w', 40));
        WatchTrack();
        var counter = Host.Find<ItemWidget>(widget => widget.Item == GameItems.Coins.Reference);
        Host.Until(() => counter.IsInFront);
        Host.Until(() => counter.Object.Parent!.Get<Element>()!.Alpha == 1, frames: 20);
    }

    [Fact]
    public void Gifts_are_forfeited_after_their_time()
    {
        Change("1209600", "3600");
        Begin();
        Play("ww");
        _game.Jump(TimeSpan.FromDays(4.5));
        _game.CloseWindows();
        Assert.Equal(0, Paid);
    }

    [Fact]
    public void The_last_passing_segment_is_played_and_a_lowered_count_does_not_block_it()
    {
        const string Never = """{"__type": "RequirementCoreLevel", "Operator": "<", "Value": 0}""";
        Change(
            "      ]}\n    ]",
            $$"""]}, {"ID": "b", "Checkpoints": [{"WinCount": 2}]}, {"ID": "c", "Requirement": {{Never}}, "Checkpoints": [{"WinCount": 9}]}]"""
        );
        Begin();
        Streak.Record.CurrentStreak = 5;
        Play("w");
        Assert.Equal(("b", 1), (Streak.Record.Segment, Streak.Record.CurrentCheckpoint));
    }

    [Theory]
    [InlineData("\"Segments\"", "\"Other\"", "Segments is empty")]
    [InlineData("\"Checkpoints\"", "\"Other\"", "Checkpoints is empty")]
    [InlineData("\"WinCount\": 2", "\"WinCount\": 0")]
    public void Refuses_an_unusable_track(string from, string to, params string[] errors)
    {
        Change(from, to);
        Assert.Empty(_game.Start(errors).Manager.Controllers);
    }

    [Fact]
    public void Notifications_follow_the_clock_and_the_climb()
    {
        Begin();
        var producer = Host.Get<WinstreakNotificationProducer>();
        Assert.Equal(["winstreak_1", "winstreak_2"], producer.ProduceNotification().Select(planned => planned.ID));
        Play("ww");
        _game.Installation.Wait(TimeSpan.FromDays(3));
        var last = Assert.Single(producer.ProduceNotification());
        Assert.Equal(("winstreak_3", Streak.Campaign.Distribution.MainTill - 10800), (last.ID, last.Schedule.From));
    }

    public void Dispose() => _game.Dispose();

    void Change(string from, string to) =>
        _game.Calendar.Write(
            File,
            System.IO.File.ReadAllText(Path.Combine(_game.Calendar.Folder, File)).Replace(from, to)
        );

    void Begin()
    {
        _game.StartAtHome(21).WaitForWindow();
        Host.Click("winstreak.start");
        Host.Step(60);
        _game.CloseWindows();
    }

    /// <summary>Publishes a win for each "w" and a loss for each "l".</summary>
    void Play(string results)
    {
        foreach (var result in results)
            if (result == 'w')
                _game.Player.SkipTo(_game.Player.Progression.GlobalLevelID + 2);
            else
                _game.Player.Progression.LevelLose();
    }

    /// <summary>Opens the track and takes its gifts until it stands still.</summary>
    WinstreakTrack WatchTrack(Action<WinstreakTrack>? watch = null)
    {
        Streak.Click();
        Host.Until(() => Host.FindAll<WinstreakMainScreen>().Count == 1);
        var (screen, track) = (Host.Find<WinstreakMainScreen>(), Host.Find<WinstreakTrack>());
        Host.Until(
            () =>
            {
                watch?.Invoke(track);
                if (_game.Windows[^1] is RewardScreenModel { HideInitiation.IsDone: false })
                    Host.Press(Key.Escape);
                return !screen.IsInAnimation;
            },
            frames: 6000
        );
        return track;
    }

    int CoinsUpTo(int checkpoints) =>
        Streak
            .Checkpoints.Take(checkpoints)
            .Sum(data => data.Rewards.Get<ConsumablePack>(GameItems.Coins)?.Amount ?? 0);
}
