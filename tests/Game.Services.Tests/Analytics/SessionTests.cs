/*
 * Checks how sessions are numbered, closed and timed when the game gains or loses focus, quits or
 * is killed. Each test begins with a started and focused game, and Raise moves the device's clock
 * before it sends the next application event. Results come from SessionManager, the logged events
 * and the session file.
 */
using Game.Services.Analytics;
using Xunit;

namespace Game.Services.Tests.Analytics;

public sealed class SessionTests : IDisposable
{
    readonly Installation _game = new();

    public SessionTests()
    {
        _game.Start();
        Raise(ApplicationEvent.Focus);
    }

    SessionManager Sessions => _game.Host.Get<SessionManager>();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The limit is inclusive: 300 seconds away keeps session 1, 301 opens session 2. The events
    /// are the same either way, so only the ID tells the cases apart.
    /// </summary>
    [Theory]
    [InlineData(300, 1)]
    [InlineData(301, 2)]
    public void A_return_within_five_minutes_reopens_the_session(int seconds, int id)
    {
        Raise(ApplicationEvent.Unfocus);
        Raise(ApplicationEvent.Focus, after: seconds);
        Assert.Equal(["session_start", "session_close", "session_start"], _game.Host.EventNames("session_"));
        Assert.Equal((id, $"{id}"), (Sessions.SessionID, _game.Host.EventParameter("session_id")));
    }

    [Fact]
    public void Neither_time_away_nor_a_clock_set_back_changes_the_play_time()
    {
        Raise(ApplicationEvent.Unfocus, after: 100);
        var played = Sessions.GetUptime(0, duration: true);
        // The upper bound leaves room for the time that the start itself takes.
        Assert.InRange(played, 100, 110);
        Raise(ApplicationEvent.Quit, after: 1000);
        Raise(ApplicationEvent.Focus);
        // The clock now reads earlier than when the session began; that stretch must count as
        // zero, not as negative time.
        Raise(ApplicationEvent.Unfocus, after: -5000);
        Assert.Equal(played, Sessions.GetUptime(0, duration: true));
    }

    [Fact]
    public void A_killed_session_is_closed_at_the_next_start_and_counts_only_for_its_own_time()
    {
        _game.Wait(TimeSpan.FromSeconds(100));
        // Records the time reached so far, as a kill gives no chance to do so.
        Sessions.Refresh();
        _game.Kill();
        _game.Start();
        Assert.Equal("unclosed", Assert.Single(_game.Host.Events("session_close"))["status"]);

        Raise(ApplicationEvent.Unfocus);
        Raise(ApplicationEvent.Focus, after: 1000);
        // Only the 40 seconds after this moment may count, not the killed session or the 1000
        // seconds away.
        var since = TimeMachine.NowUnixSeconds();
        _game.Wait(TimeSpan.FromSeconds(40));
        Sessions.Refresh();
        Assert.Equal((40, 40), (Sessions.GetUptime(since, duration: true), Sessions.GetUptime(since, duration: false)));
    }

    [Fact]
    public void Only_the_last_hundred_sessions_are_kept_and_none_after_a_flush()
    {
        for (var i = 0; i < 101; i++)
            Raise(ApplicationEvent.Focus);
        // Session 1 comes from the constructor and the loop adds 2 to 102. Keeping the last
        // hundred leaves 3 to 102.
        Assert.StartsWith("[{\"ID\":3,", _game.Read(SessionManager.SESSION_FILE));

        _game.Host.Signal(ApplicationEventSignal.FLUSH);
        Raise(ApplicationEvent.Focus, after: 10);
        // The flush empties the history but does not restart the numbering.
        Assert.Equal((102, 0), (Sessions.SessionID, Sessions.GetUptime(0, duration: true)));
    }

    /// <summary>
    /// Waits before raising, so "after" is the time since the previous event. A negative value sets
    /// the clock back.
    /// </summary>
    void Raise(ApplicationEvent appEvent, int after = 0)
    {
        _game.Wait(TimeSpan.FromSeconds(after));
        _game.Host.Loop.Raise(appEvent);
    }
}
