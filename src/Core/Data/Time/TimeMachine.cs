namespace Core.Data;

/// <summary>
/// The game's time: the device's clock and the time lapse. Counts come in two scales that never mix: Unix (a moment) and local
/// (what the player's calendar and wall clock say, counted as if it were UTC).
/// </summary>
public static class TimeMachine
{
    public static readonly DateTime UNIX_EPOCH = DateTime.UnixEpoch;
    public const int SECOND_IN_MS = 1000;
    public const int DAY_IN_MS = 86_400_000;
    public const int MINUTE_IN_S = 60;
    public const int HOUR_IN_S = 3600;
    public const int DAY_IN_S = 86_400;
    public const int WEEK_IN_DAYS = 7;

    static GameClock Clock => Running<GameClock>.Service;

    public static long Timelapse
    {
        get => Clock.Timelapse;
        set => Clock.Timelapse = value;
    }

    public static long NowUnixSeconds(bool timelapse = true) => TotalSeconds(UtcNow(timelapse));

    public static long NowUnixMilliseconds(bool timelapse = true) => TotalMilliseconds(UtcNow(timelapse));

    public static long NowSeconds(bool timelapse = true) => TotalSeconds(Now(timelapse));

    public static long NowMilliseconds(bool timelapse = true) => TotalMilliseconds(Now(timelapse));

    /// <summary>The local date and time.</summary>
    public static DateTime Now(bool timelapse = true) =>
        Clock.ToLocal(Clock.Loop.Clock.UtcNow).AddSeconds(timelapse ? Timelapse : 0);

    public static DateTime Today() => Now().Date;

    /// <summary>Counts up by one at each local midnight.</summary>
    public static long DayCounter => NowMilliseconds() / DAY_IN_MS;

    /// <summary>From the epoch to the date as it stands, whatever its zone.</summary>
    public static long TotalSeconds(DateTime date) => (date.Ticks - UNIX_EPOCH.Ticks) / TimeSpan.TicksPerSecond;

    /// <inheritdoc cref="TotalSeconds"/>
    public static long TotalMilliseconds(DateTime date) =>
        (date.Ticks - UNIX_EPOCH.Ticks) / TimeSpan.TicksPerMillisecond;

    /// <summary>From the epoch to the moment; a date without a zone is a local one.</summary>
    public static long TotalUnixSeconds(DateTime date) => TotalSeconds(ToUtc(date));

    /// <inheritdoc cref="TotalUnixSeconds"/>
    public static long TotalUnixMilliseconds(DateTime date) => TotalMilliseconds(ToUtc(date));

    public static DateTime SecondsToDateTime(long seconds) => UNIX_EPOCH.AddSeconds(seconds);

    /// <summary>The start of the next day; without a date, of tomorrow.</summary>
    public static DateTime ClosestMidnight(DateTime localNow = default) =>
        (localNow == default ? Now() : localNow).Date.AddDays(1);

    /// <summary>In local seconds.</summary>
    public static long ClosestMidnightSeconds() => TotalSeconds(ClosestMidnight());

    /// <summary>The first local midnight after a Unix moment, in local seconds.</summary>
    public static long ClosestMidnightSeconds(long unixSeconds) =>
        TotalSeconds(ClosestMidnight(Clock.ToLocal(SecondsToDateTime(unixSeconds))));

    public static long ToLocalSeconds(long unixSeconds) => TotalSeconds(Clock.ToLocal(SecondsToDateTime(unixSeconds)));

    static DateTime UtcNow(bool timelapse) => Clock.Loop.Clock.UtcNow.AddSeconds(timelapse ? Timelapse : 0);

    /// <summary>Never fails on the hour that summer time skips.</summary>
    static DateTime ToUtc(DateTime date) =>
        date.Kind switch
        {
            DateTimeKind.Utc => date,
            DateTimeKind.Local => date.ToUniversalTime(),
            _ => date - Clock.Zone.GetUtcOffset(date),
        };
}

public static class TimeSignalEvent
{
    /// <summary>The whole game was moved in time.</summary>
    public const string TIMELAPSE = "TimeSignalEvent.TIMELAPSE";
}
