using System.Diagnostics;

namespace Engine;

/// <summary>The source of frame times and of the current date.</summary>
public interface IClock
{
    /// <summary>Returns the seconds since the last call.</summary>
    double NextDelta();

    /// <summary>The date for saved times and timers.</summary>
    DateTime UtcNow { get; }

    /// <summary>The time zone of the player.</summary>
    TimeZoneInfo Zone { get; }
}

public sealed class RealClock : IClock
{
    long _last = Stopwatch.GetTimestamp();

#pragma warning disable RS0030 // The only place that reads the system clock.
    public DateTime UtcNow => DateTime.UtcNow;
    public TimeZoneInfo Zone => TimeZoneInfo.Local;
#pragma warning restore RS0030

    public double NextDelta()
    {
        var now = Stopwatch.GetTimestamp();
        var delta = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        return delta;
    }
}
