namespace Game.Services.Notifications;

/// <summary>Fits notifications into the player's daytime and within the daily limits. Days are local days.</summary>
/// <param name="now">In Unix seconds.</param>
/// <param name="offset">The local clock minus the Unix clock, in seconds.</param>
/// <param name="history">The profile's entries. Those delivered today count towards the limits.</param>
sealed class NotificationPlanner(long now, long offset, IEnumerable<NotificationProfileData> history)
{
    public const int MAX_COUNT_PER_DAY = 5;
    public const int MAX_COUNT_BY_TYPE_PER_DAY = 3;

    /// <summary>The least seconds between planning and delivery.</summary>
    public const int SAFE_SCHEDULE_INTERVAL = 120;

    const long Hour = TimeMachine.HOUR_IN_S;
    const long Day = TimeMachine.DAY_IN_S;

    static readonly RangeLong ALLOWED_RANGE_LOCAL = new(8 * Hour, 22 * Hour);
    static readonly RangeLong[] QUIET_RANGES_LOCAL = [new(8 * Hour, 9 * Hour), new(21 * Hour, 22 * Hour)];

    /// <summary>The start of the current local day, in Unix seconds.</summary>
    public long Midnight => StartOf(DayOf(now));

    /// <summary>Returns the accepted candidates with their delivery times, earliest first.</summary>
    public List<Notification> Plan(IEnumerable<Notification> candidates)
    {
        var accepted = new List<Notification>();
        foreach (var candidate in candidates.OrderBy(candidate => candidate.Priority))
        {
            var time = FindTime(candidate);
            if (FindObstacle(candidate.ID, time, accepted) is { } obstacle)
                Log.Info($"[Notification] skip for ID={candidate.ID}: {obstacle}");
            else
                accepted.Add(
                    candidate with
                    {
                        Timestamp = time!.Value,
                        Interval = time.Value - now,
                        Sound = candidate.Sound && !IsQuiet(time.Value),
                    }
                );
        }
        return [.. accepted.OrderBy(notification => notification.Timestamp)];
    }

    long DayOf(long time) => (time + offset) / Day;

    long StartOf(long day) => day * Day - offset;

    bool IsQuiet(long time) => Array.Exists(QUIET_RANGES_LOCAL, range => range.Contains(time - StartOf(DayOf(time))));

    /// <summary>Returns the earliest allowed time on the schedule's first day or the next, if there is one.</summary>
    long? FindTime(Notification candidate)
    {
        var schedule = candidate.Schedule;
        if (schedule.From - now < SAFE_SCHEDULE_INTERVAL)
        {
            Log.Info($"[Notification] Shift {candidate.ID}");
            schedule = new(Math.Max(now, schedule.From) + SAFE_SCHEDULE_INTERVAL, schedule.To);
            if (schedule.From > schedule.To)
                return null;
        }
        var day = DayOf(schedule.From);
        return (
            schedule.Intersect(ALLOWED_RANGE_LOCAL + StartOf(day))
            ?? schedule.Intersect(ALLOWED_RANGE_LOCAL + StartOf(day + 1))
        )?.From;
    }

    /// <summary>Returns why a notification cannot be delivered at a time, or <c>null</c> if it can.</summary>
    string? FindObstacle(string id, long? time, List<Notification> accepted)
    {
        if (time == null)
            return "no intersection ranges";
        if (accepted.Exists(other => other.Timestamp == time))
            return "another notification is scheduled for this time";

        var day = DayOf(time.Value);
        var ids = accepted
            .Where(other => DayOf(other.Timestamp) == day)
            .Select(string? (other) => other.ID)
            .Concat(history.Where(entry => entry.Shown && DayOf(entry.Timestamp) == day).Select(entry => entry.ID))
            .ToList();
        if (ids.Count >= MAX_COUNT_PER_DAY)
            return Exceeded(nameof(MAX_COUNT_PER_DAY), MAX_COUNT_PER_DAY);
        if (ids.Count(other => other == id) >= MAX_COUNT_BY_TYPE_PER_DAY)
            return Exceeded(nameof(MAX_COUNT_BY_TYPE_PER_DAY), MAX_COUNT_BY_TYPE_PER_DAY);
        return null;

        string Exceeded(string limit, int count) => $"exceeded limit {limit}={count}, day = {day - DayOf(now)}";
    }
}
