namespace Core.Notifications;

/// <summary>A message for a player who is away. The planner sets the delivery time and the sound.</summary>
public sealed record Notification
{
    /// <summary>Identifies the kind of message, for the daily limit and for analytics.</summary>
    public required string ID { get; init; }

    /// <summary>Smaller values are planned first.</summary>
    public int Priority { get; init; }

    /// <summary>The earliest and the latest acceptable delivery time, in Unix seconds.</summary>
    public required RangeLong Schedule { get; init; }

    /// <summary>The chosen delivery time, in Unix seconds.</summary>
    public long Timestamp { get; init; }

    /// <summary>The seconds from planning to delivery.</summary>
    public long Interval { get; init; }

    public bool IsRepeatable { get; init; }
    public TimeSpan RepeatInterval { get; init; }

    /// <summary>The text key of the title.</summary>
    public string Title { get; init; } = "";

    /// <summary>The text key of the body.</summary>
    public string Text { get; init; } = "";

    public bool Sound { get; init; } = true;
}
