using Engine.Testing;
using Game.Competitions.Leaderboards;
using Xunit;
using static Game.Competitions.Leaderboards.Leaderboard;

namespace Game.Competitions.Tests.Leaderboards;

public sealed class LeaderboardTests : IDisposable
{
    const string ServiceBoard = """
        {"id": "group/1", "data": {"board": {"a": 50, "me": 5, "B": 50}, "global": {}},
         "users": {"a": {"nickname": "Ann"}, "B": {"nickname": "Bob"}, "me": {"nickname": "Old"}},
         "userAttributes": {"me": {"user_global_score": 7, "user_global_place": 2500}}}
        """;

    readonly LoopbackServer _server;
    readonly Player _player;
    string _reply = ServiceBoard;

    public LeaderboardTests()
    {
        _server = new(_ => Reply.Text(_reply));
        _player = new(project => _server.Install(project, Server.Leaderboard));
    }

    HeadlessHost Host => _player.Host;

    public void Dispose()
    {
        using (_server)
            _player.Dispose();
    }

    [Theory]
    [InlineData(1000, 1000, 500, 250, 10, 130)]
    [InlineData(1000, 250, 0, 1000, 100, 200)]
    [InlineData(1000, 1000, 0, 1000, 0, 0)]
    [InlineData(0, 0, 0, 70, 10, 70)]
    public void A_bot_follows_its_curve_to_a_target_scaled_by_the_time_left(
        long duration,
        long joined,
        long later,
        int target,
        int step,
        int score
    )
    {
        var owner = new TestBoardOwner(Host.Services, 10, target, step) { Duration = duration, Countdown = joined };
        Refresh(owner);
        owner.Countdown = later;
        Refresh(owner);
        Assert.Equal(score, owner.Leaderboard!.GetBoard(BOARD)!.GetScore("bot_board_9"));
    }

    [Theory, InlineData(true, 199), InlineData(false, 200)]
    public void Bots_fill_the_board_with_distinct_names(bool addsPlayer, int bots)
    {
        var owner = new TestBoardOwner(Host.Services, 200, addsPlayer: addsPlayer);
        Refresh(owner);
        Assert.Equal(addsPlayer, owner.Leaderboard!.HasPlayer(BOARD));
        Assert.Equal(bots, owner.Record.Bots.DistinctBy(bot => bot.Nickname).Count());
        Assert.Equal(11, owner.Record.Bots.Take(11).DistinctBy(bot => bot.Avatar).Count());
        Assert.Empty(_server.Calls);
    }

    [Fact]
    public void The_local_score_beats_the_services_and_wins_ties()
    {
        var owner = Online(size: 4);
        owner.Model.AddActualScore(BOARD, 50);
        Refresh(owner);
        Assert.Equal(["me", "B", "a", "bot_board_1"], owner.Leaderboard!.GetBoard(BOARD)!.Select(entry => entry.Key));
        Assert.Equal((1, GLOBAL_MAX_PLACE), (owner.Model.GetActualPlace(BOARD), owner.Model.GetActualPlace(GLOBAL)));

        Refresh(owner);
        Assert.EndsWith("/leaderboard/insert", _server.Calls[0].Path);
        Assert.EndsWith("/leaderboard/update/group%2F1", _server.Calls[1].Uri.AbsolutePath);
        Assert.Equal(50, (int)Json.Parse(_server.Calls[1].Body)["data"]![BOARD]!);
        Assert.Single(Host.Get<IProfileManager>().Get<LeaderboardProfile>().Leaderboards);
    }

    [Fact]
    public void Overlapping_refreshes_share_one_request()
    {
        var owner = Online();
        Host.Until(Task.WhenAll(owner.Model.Refresh(default), owner.Model.Refresh(default)));
        Assert.Single(_server.Calls);
        Assert.Equal(10, owner.Leaderboard!.GetBoard(BOARD)!.Count);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("{}", false)]
    [InlineData("<html>", false)]
    [InlineData("""{"data": {"board": {"a": "many"}}}""", false)]
    [InlineData("""{"data": null}""", true)]
    public void A_reply_is_taken_only_if_it_has_data(string reply, bool isTaken)
    {
        var owner = Online();
        Refresh(owner);
        var before = owner.Leaderboard;
        _reply = reply;
        Assert.Equal(isTaken, Refresh(owner));
        Assert.Equal(isTaken, owner.Leaderboard != before);
        Assert.Equal("group/1", owner.Record.ID);
    }

    [Fact]
    public void A_flushed_snapshot_stays_until_the_next_flush()
    {
        var owner = new TestBoardOwner(Host.Services);
        Refresh(owner);
        owner.Model.FlushLeaderboard();
        owner.Countdown = 0;
        Refresh(owner);
        Assert.Equal(0, owner.Leaderboard!.GetBoard(BOARD)!.GetTopScore());
        owner.Model.FlushLeaderboard();
        Assert.Equal(1000, owner.Leaderboard.GetBoard(BOARD)!.GetTopScore());
    }

    [Fact]
    public void The_refresh_loop_outlives_an_error_and_ends_with_the_model()
    {
        var count = 0;
        var owner = new TestBoardOwner(Host.Services) { Refreshed = () => Assert.NotEqual(2, ++count) };
        Host.Expect("The refresh of cup failed");
        Host.Until(owner.Model.Initialize(default));
        Host.Until(() => count == 3);
        owner.Model.Dispose();
        Host.Step(180);
        Assert.Equal(3, count);
    }

    [Fact]
    public void A_preloaded_leaderboard_serves_the_first_select_only()
    {
        var server = Host.Get<LeaderboardServer>();
        var owner = Online();
        Refresh(owner);
        Host.Until(server.Setup());
        Host.Until(server.Select(owner, "group/1"));
        Assert.Equal(2, _server.Calls.Count);
        Host.Until(server.Select(owner, "group/1"));
        Assert.Equal(3, _server.Calls.Count);
    }

    [Fact]
    public void A_long_board_has_views_for_visible_rows_and_keeps_the_player_in_sight()
    {
        var owner = new TestBoardOwner(Host.Services, size: 1000);
        Refresh(owner);
        owner.Countdown = 0;
        Refresh(owner);
        owner.Model.FlushBoardScore(BOARD);
        owner.Model.SetActualScore(BOARD, 2000);
        var view = new LeaderboardView();
        Host.Canvas.Add(view);
        Host.Services.InjectTree(view.Object);
        view.Initialize(owner, BOARD);
        Assert.Equal([0.5f, 1000.5f], view.List.Items.OfType<LeaderboardMock>().Select(mock => mock.Order));

        Host.Until(view.Animate(default));
        Assert.Equal((1, 0), (view.PlayerRow.View.Model.Place, view.Scroll.Offset));
        view.Scroll.Position = 0.5f;
        Host.Step();
        Assert.InRange(view.List.Object.Children.Count, 10, 40);
        Assert.InRange(view.Scroll.ViewBox.Max.Y - view.PlayerRow.ViewBox.Max.Y, 0, 10);
    }

    TestBoardOwner Online(int size = 10) =>
        new(Host.Services, size)
        {
            LeaderboardSettings = new LeaderboardSettings { Real = true, Bots = true },
        };

    bool Refresh(TestBoardOwner owner)
    {
        var refresh = owner.Model.Refresh(default);
        Host.Until(refresh);
        return refresh.GetAwaiter().GetResult();
    }
}
