namespace Engine;

/// <summary>A message that the system shows while the player is away.</summary>
/// <param name="FireTime">In UTC, on the device's clock.</param>
public sealed record LocalNotification(string ID, string Title, string Text, DateTime FireTime)
{
    public bool IsSilent { get; init; }
    public TimeSpan? RepeatInterval { get; init; }
}

public enum NotificationPermission
{
    NotRequested,
    Granted,
    Denied,

    /// <summary>Denied, and the system will not ask again.</summary>
    Blocked,
}

/// <summary>The system's local notifications.</summary>
public interface INotificationCenter
{
    /// <summary>Raised with a notification's id when the player returns to the game through it.</summary>
    event Action<string?>? Opened;

    NotificationPermission Permission { get; }

    /// <summary>Asks the player for permission and returns whether it was granted.</summary>
    Task<bool> RequestPermission();

    void Send(LocalNotification notification);

    /// <summary>Cancels the notifications that have not been shown yet.</summary>
    void CancelScheduled();
}
