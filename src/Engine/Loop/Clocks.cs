using System.Diagnostics;

namespace Engine;

/// <summary>Where frames get their time from: the system, or a test.</summary>
public interface IClock
{
    /// <summary>Seconds since the last call.</summary>
    double NextDelta();

    /// <summary>The date for saved times and timers.</summary>
    DateTime UtcNow { get; }
}

public sealed class RealClock : IClock
{
    long _last = Stopwatch.GetTimestamp();

#pragma warning disable RS0030 // the one place that asks the system
    public DateTime UtcNow => DateTime.UtcNow;
#pragma warning restore RS0030

    public double NextDelta()
    {
        var now = Stopwatch.GetTimestamp();
        var delta = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        return delta;
    }
}

/// <summary>Every frame takes the same time, and the date moves with the frames.</summary>
public sealed class FixedClock(double step = 1 / 60.0) : IClock
{
    public double Step { get; set; } = step;
    public DateTime UtcNow { get; set; } = new(2026, 6, 1, 9, 0, 0, DateTimeKind.Utc);

    public double NextDelta()
    {
        UtcNow = UtcNow.AddSeconds(Step);
        return Step;
    }
}
