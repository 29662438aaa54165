namespace Engine;

/// <summary>A clock that advances by a fixed step every frame.</summary>
public sealed class FixedClock(double step = 1 / 60.0) : IClock
{
    public double Step { get; set; } = step;
    public DateTime UtcNow { get; set; } = new(2026, 6, 1, 9, 0, 0, DateTimeKind.Utc);
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public double NextDelta()
    {
        UtcNow = UtcNow.AddSeconds(Step);
        return Step;
    }
}
