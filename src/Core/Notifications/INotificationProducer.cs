namespace Core.Notifications;

/// <summary>Offers a feature's notifications to the planner. Implementations are bound automatically.</summary>
public interface INotificationProducer
{
    /// <summary>The keys that the admin panel offers for testing.</summary>
    IReadOnlyList<string> NotificationKeys { get; }

    /// <summary>Returns what the feature wants planned now. Called once a minute.</summary>
    IReadOnlyList<Notification> ProduceNotification();

    /// <summary>Returns the notification with this key, a few seconds ahead, or none for an unknown key.</summary>
    IReadOnlyList<Notification> ProduceNotification(string debugKey);
}

/// <summary>Plans the notifications of all producers.</summary>
public interface INotificationManager
{
    /// <summary>Rebuilds the plan in <paramref name="delay"/> seconds instead of at the next full minute.</summary>
    void Schedule(long delay);
}
