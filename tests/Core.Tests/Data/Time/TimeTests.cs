/*
 * Checks clock conversions, periods, timers and the formatting of durations inside a headless
 * host. The constructor fixes the zone of the running GameClock, so results do not depend on the
 * machine. Tests then set the host's clock, step its frames or shift TimeMachine.Timelapse, and
 * read the results through static members.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public sealed class TimeTests : IDisposable
{
    readonly HeadlessHost _host = new(CommonInstaller.Install);

    /// <summary>
    /// Two hours ahead of UTC, which gives the 7200 seconds expected below.
    /// </summary>
    public TimeTests() =>
        Running<GameClock>.Service.Zone = TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromHours(2), null, null);

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(long.MinValue)]
    [InlineData(long.MaxValue)]
    public void A_time_beyond_the_calendar_has_a_next_midnight(long unix) =>
        Assert.Equal(0, TimeMachine.ClosestMidnightSeconds(unix) % TimeMachine.DAY_IN_S);

    [Fact]
    public void Local_and_unix_time_differ_by_the_zone_and_the_lapse_moves_both()
    {
        // This is 23:59:59 in the test zone, one second before the year 2027 begins there.
        _host.Clock.UtcNow = new(2026, 12, 31, 21, 59, 59, DateTimeKind.Utc);
        var unix = TimeMachine.NowUnixSeconds(false);
        Assert.Equal(1798754399, unix);
        Assert.Equal(unix + 7200, TimeMachine.NowSeconds(false));
        Assert.Equal(unix + 7200, TimeMachine.ToLocalSeconds(unix));
        Assert.Equal(unix, TimeMachine.TotalUnixSeconds(TimeMachine.Now(false)));

        var midnight = new DateTime(2027, 1, 1);
        Assert.Equal(midnight, TimeMachine.ClosestMidnight());
        Assert.Equal(TimeMachine.TotalSeconds(midnight), TimeMachine.ClosestMidnightSeconds(unix));

        var day = TimeMachine.DayCounter;
        // One second of lapse reaches local midnight, so the day counter rises by one and
        // Period.Today starts again at 0.
        TimeMachine.Timelapse = 1;
        Assert.Equal(unix * 1000 + 1000, TimeMachine.NowUnixMilliseconds());
        Assert.Equal(day + 1, TimeMachine.DayCounter);
        Assert.Equal(0, Period.Today.Value());
        Assert.Equal(midnight, TimeMachine.Today());
    }

    [Fact]
    public void Periods_count_from_their_own_beginning()
    {
        Assert.Equal(604800, Period.D7.Value());
        // A period shorter than a day still counts as one day.
        Assert.Equal((7, 1), (Period.D7.TotalDays(), Period.H1.TotalDays()));
        PeriodExtensions.SessionTimestamp = TimeMachine.NowUnixSeconds() - 5;
        Assert.Equal(5, Period.Session.Value());
        _host.Step(121);
        Assert.Equal(2, Period.Runtime.Value());
        Assert.Equal("""["D7","Total"]""", Json.Serialize(new[] { Period.D7, Period.Total }));
    }

    [Fact]
    public void A_timer_waits_in_game_time_and_can_be_cancelled()
    {
        var timer = new TaskTimer(2);
        var waiting = timer.Start();
        // The numbers fit 60 frames a second: 118 frames are 1.97 s, just short of the 2 s, and 3
        // more make 2.02 s.
        _host.Step(118);
        Assert.False(waiting.IsCompleted);
        _host.Step(3);
        Assert.True(waiting.IsCompletedSuccessfully);

        waiting = timer.Start();
        timer.Cancel();
        _host.Step();
        Assert.True(waiting.IsCanceled);
        // After Dispose, Cancel does nothing harmful and Start returns a task that is already
        // cancelled.
        timer.Dispose();
        timer.Cancel();
        Assert.True(timer.Start().IsCanceled);
    }

    /// <summary>
    /// 3725 seconds are 1 h 2 min 5 s, and the short format drops the seconds. 86460 is a day and a
    /// minute; the minute is dropped too, as the hours between them are zero. 7507 shows that timer
    /// minutes run past 59: 125 * 60 + 7.
    /// </summary>
    [Theory]
    [InlineData(3725, TimeFormat.dd_hh_mm_ss, ":", "00:01:02:05")]
    [InlineData(0, TimeFormat.d_h_m_s_short, " ", "0 s")]
    [InlineData(3725, TimeFormat.d_h_m_s_short, " ", "1 h 2 m")]
    [InlineData(86460, TimeFormat.d_h_m_s_short, " ", "1 d")]
    [InlineData(90061, TimeFormat.interval, " ", "1d 01:01:01")]
    [InlineData(7507, TimeFormat.timer_mm_ss, ":", "125:07")]
    [InlineData(0, TimeFormat.u, "", "1970-01-01 02:00:00Z")]
    public void Formats(long seconds, TimeFormat format, string separator, string text) =>
        Assert.Equal(text, Time.Format(seconds, format, separator));

    [Theory]
    [InlineData(" ")]
    [InlineData(":")]
    public void Some_languages_join_units_without_a_separator(string separator)
    {
        Time.SetLiteral(TimeInterval.Hour, "{0}小时");
        Time.SetLiteral(TimeInterval.Minute, "{0}分");
        // This pattern has no place for a separator, so both cases must give the same text.
        Time.SetPair("{0}{1}");
        Assert.Equal("1小时2分", Time.Format(3725, TimeFormat.d_h_m_s_short, separator));
    }

    /// <summary>
    /// SingleFormat keeps only the largest unit and cuts the rest, so 3599 seconds are 59 m and not
    /// 1 h.
    /// </summary>
    [Theory]
    [InlineData(3601, "01:00:01", "1 h")]
    [InlineData(3600, "01:00", "1 h")]
    [InlineData(3599, "59:59", "59 m")]
    [InlineData(59, "00:59", "59 s")]
    [InlineData(90000, "1 d 1 h", "1 d")]
    public void Widgets(long seconds, string widget, string single) =>
        Assert.Equal((widget, single), (Time.WidgetFormat(seconds), Time.SingleFormat(seconds)));

    [Theory]
    [InlineData(59, "59 sec", "59S")]
    [InlineData(90, "1.50 min", "1.50M")]
    [InlineData(86400, "1 days", "1D")]
    public void Verbose(double seconds, string text, string brief) =>
        Assert.Equal((text, brief), (PeriodExtensions.Verbose(seconds), PeriodExtensions.ShortVerbose(seconds)));
}
