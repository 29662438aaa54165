using System.Globalization;

namespace Core.Data;

/// <summary>What <see cref="TimeMachine"/> and its like know for as long as one game runs.</summary>
public sealed class GameClock(Loop loop)
{
    public Loop Loop => loop;

    /// <summary>Seconds by which the whole game is moved in time.</summary>
    public long Timelapse { get; set; }

    /// <summary>The device's own zone, unless a test says otherwise.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    internal CultureInfo Culture { get; set; } = CultureInfo.InvariantCulture;
    internal long SessionTimestamp { get; set; }
    internal long LastWinTimestamp { get; set; }

    /// <summary>How the player's language writes each unit, by <see cref="TimeInterval"/>.</summary>
    internal string[] Literals { get; } = ["{0} d", "{0} h", "{0} m", "{0} s"];

    public DateTime ToLocal(DateTime utc) =>
        DateTime.SpecifyKind(utc + Zone.GetUtcOffset(utc), DateTimeKind.Unspecified);
}
