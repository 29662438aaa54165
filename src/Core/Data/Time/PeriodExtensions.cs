using System.Globalization;

namespace Core.Data;

public static class PeriodExtensions
{
    const long Century = 36_500L * TimeMachine.DAY_IN_S;

    static GameClock Clock => Running<GameClock>.Service;

    /// <summary>When the analytics session began, in Unix seconds.</summary>
    public static long SessionTimestamp
    {
        get => Clock.SessionTimestamp;
        set => Clock.SessionTimestamp = value;
    }

    /// <summary>When a level was last won, in Unix seconds.</summary>
    public static long LastWinTimestamp
    {
        get => Clock.LastWinTimestamp;
        set => Clock.LastWinTimestamp = value;
    }

    /// <summary>Returns the length in seconds of the period that ends now.</summary>
    public static long Value(this Period period) =>
        period switch
        {
            Period.Total => TimeMachine.NowUnixSeconds() + Century,
            Period.Today => TimeMachine.NowSeconds() - TimeMachine.TotalSeconds(TimeMachine.Today()),
            Period.Runtime => (long)Clock.Loop.Frame.RealTime,
            Period.Session => TimeMachine.NowUnixSeconds() - SessionTimestamp,
            Period.SinceLastWin => TimeMachine.NowUnixSeconds() - LastWinTimestamp,
            _ => (long)period,
        };

    public static long TotalDays(this Period period) => Math.Max(1, period.Value() / TimeMachine.DAY_IN_S);

    public static string Verbose(this Period period) => Verbose((double)period);

    /// <summary>Formats a duration in its largest unit, such as "1.50 min".</summary>
    public static string Verbose(double seconds) => InLargestUnit(seconds, " sec", " min", " hours", " days");

    /// <summary>Formats a duration in its largest unit, such as "1.50M".</summary>
    public static string ShortVerbose(double seconds) => InLargestUnit(seconds, "S", "M", "H", "D");

    static string InLargestUnit(double value, string seconds, string minutes, string hours, string days)
    {
        if (value < 60)
            return Short(value) + seconds;
        if (value < 60 * 60)
            return Short(value / 60) + minutes;
        if (value < 24 * 60 * 60)
            return Short(value / 60 / 60) + hours;
        return Short(value / 60 / 60 / 24) + days;
    }

    static string Short(double value)
    {
        var text = value.ToString("F2", CultureInfo.CurrentCulture);
        return text.EndsWith(".00", StringComparison.Ordinal) || text.EndsWith(",00", StringComparison.Ordinal)
            ? text[..^3]
            : text;
    }
}
