namespace Game.Services.Analytics;

/// <summary>One stretch of play. Times are Unix seconds on the game clock.</summary>
sealed record Session(int ID)
{
    public const string OPEN = "open";
    public const string CLOSED = "closed";

    /// <summary>The status of a session that was still open when the game was killed.</summary>
    public const string UNCLOSED = "unclosed";

    public long From { get; init; }

    /// <summary>The time up to which <see cref="Duration"/> has been counted.</summary>
    public long Live { get; set; }

    /// <summary>The time of closing, or 0 while the session is open.</summary>
    public long Till { get; set; }

    public long Duration { get; set; }
    public string Status { get; set; } = OPEN;

    /// <summary>Returns the seconds since the last count, or 0 if the clock was set back.</summary>
    public long Uncounted(long now) => Math.Max(0, now - Math.Max(Live, From));

    public void Count(long now)
    {
        Duration += Uncounted(now);
        Live = now;
    }
}
