using System.Globalization;

namespace Core.Data;

public enum TimeInterval
{
    Day,
    Hour,
    Minute,
    Second,
}

/// <summary>Formats countdowns and dates for display.</summary>
public static class Time
{
    static GameClock Clock => Running<GameClock>.Service;

    /// <summary>The culture for numbers and dates shown to the player. Not used for files or messages.</summary>
    public static CultureInfo Culture
    {
        get => Clock.Culture;
        set => Clock.Culture = value;
    }

    /// <summary>Sets the localized format of a unit, such as "{0} h".</summary>
    public static void SetLiteral(TimeInterval interval, string literal) => Clock.Literals[(int)interval] = literal;

    /// <summary>Sets the localized format of two units, such as "{0} {1}".</summary>
    public static void SetPair(string pair) => Clock.Pair = pair;

    public static string Format(long seconds, TimeFormat format, string separator = " ")
    {
        // A damaged timestamp can be further away than a time span can hold.
        const long longest = long.MaxValue / TimeSpan.TicksPerSecond;
        var span = TimeSpan.FromSeconds(Math.Clamp(seconds, -longest, longest));
        switch (format)
        {
            case TimeFormat.dd_hh_mm_ss:
                return span.ToString($"dd'{separator}'hh'{separator}'mm'{separator}'ss", CultureInfo.InvariantCulture);
            case TimeFormat.d_h_m_s_short:
                return LargestUnits(span, separator);
            case TimeFormat.u:
                return LocalDate(seconds).ToString("u", CultureInfo.InvariantCulture);
            case TimeFormat.g:
                return LocalDate(seconds).ToString("g", Culture);
            case TimeFormat.interval:
                return span.ToString(@"d\d\ hh\:mm\:ss", CultureInfo.InvariantCulture);
            case TimeFormat.timer_mm_ss:
                return $"{Math.Floor(span.TotalMinutes)}{separator}{span.Seconds:00}";
            default:
                return "";
        }
    }

    /// <summary>Formats a duration compactly: "1 d 1 h", "01:00:01" or "02:05".</summary>
    public static string WidgetFormat(long seconds)
    {
        var parts = WidgetPartsFormat(seconds);
        return seconds >= TimeMachine.DAY_IN_S ? Join(parts[0], parts[1], " ") : string.Join(":", parts);
    }

    public static string[] WidgetPartsFormat(long seconds)
    {
        var span = TimeSpan.FromSeconds(seconds);
        if (span.Days > 0)
            return [Literal(TimeInterval.Day, span), Literal(TimeInterval.Hour, span)];
        string hours = $"{span.Hours:00}",
            minutes = $"{span.Minutes:00}",
            rest = $"{span.Seconds:00}";
        return seconds switch
        {
            > TimeMachine.HOUR_IN_S => [hours, minutes, rest],
            TimeMachine.HOUR_IN_S => [hours, minutes],
            _ => [minutes, rest],
        };
    }

    /// <summary>Formats only the largest unit, rounded down: "1 h".</summary>
    public static string SingleFormat(long seconds)
    {
        var span = TimeSpan.FromSeconds(seconds);
        var unit =
            span.TotalDays >= 1 ? TimeInterval.Day
            : span.TotalHours >= 1 ? TimeInterval.Hour
            : span.TotalMinutes >= 1 ? TimeInterval.Minute
            : TimeInterval.Second;
        return Literal(unit, span);
    }

    static string LargestUnits(TimeSpan span, string separator)
    {
        for (var unit = TimeInterval.Day; unit < TimeInterval.Second; unit++)
        {
            if (Value(unit, span) <= 0)
                continue;
            var next = unit + 1;
            return Value(next, span) > 0
                ? Join(Literal(unit, span), Literal(next, span), separator)
                : Literal(unit, span);
        }
        return Fill(TimeInterval.Second, Math.Max(0, span.Seconds));
    }

    static string Join(string first, string second, string separator) =>
        string.Format(Clock.Pair.Replace(" ", separator), first, second);

    static int Value(TimeInterval unit, TimeSpan span) =>
        unit switch
        {
            TimeInterval.Day => span.Days,
            TimeInterval.Hour => span.Hours,
            TimeInterval.Minute => span.Minutes,
            _ => span.Seconds,
        };

    static string Literal(TimeInterval unit, TimeSpan span) => Fill(unit, Value(unit, span));

    static string Fill(TimeInterval unit, int value) => string.Format(Culture, Clock.Literals[(int)unit], value);

    static DateTime LocalDate(long seconds) => Clock.ToLocal(TimeMachine.SecondsToDateTime(seconds));
}
