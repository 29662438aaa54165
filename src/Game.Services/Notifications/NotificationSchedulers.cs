namespace Game.Services.Notifications;

/// <summary>Hands planned notifications to the platform.</summary>
interface INotificationScheduler
{
    /// <summary>Raised with a notification's id when the player returns through it.</summary>
    event Action<string?>? OnNotificationReceived;

    void Initialize();

    /// <summary>Whether the player can be asked for permission.</summary>
    bool NeedShowRegisterPopup();

    /// <summary>Whether the game may post notifications.</summary>
    bool IsRegistered();

    /// <summary>Asks for permission and returns whether it was granted.</summary>
    Task<bool> Register();

    void Schedule(int index, Notification notification);

    /// <summary>Cancels all pending notifications.</summary>
    void Cleanup();
}

/// <summary>Translates notifications and sends them to the platform's notification center.</summary>
sealed class PlatformNotificationScheduler(
    INotificationCenter center,
    ILocalizationManager localization,
    NotificationTracker tracker,
    IClock clock
) : INotificationScheduler
{
    public event Action<string?>? OnNotificationReceived
    {
        add => center.Opened += value;
        remove => center.Opened -= value;
    }

    public void Initialize() => Cleanup();

    public bool NeedShowRegisterPopup() =>
        center.Permission is NotificationPermission.NotRequested or NotificationPermission.Denied;

    public bool IsRegistered() => center.Permission == NotificationPermission.Granted;

    public Task<bool> Register()
    {
        if (!NeedShowRegisterPopup())
            return Task.FromResult(IsRegistered());
        tracker.TrackPopup();
        return center.RequestPermission();
    }

    public void Schedule(int index, Notification notification) =>
        center.Send(
            new(
                notification.ID,
                localization.Localize(notification.Title),
                localization.Localize(notification.Text),
                clock.UtcNow.AddSeconds(notification.Interval)
            )
            {
                IsSilent = !notification.Sound,
                RepeatInterval = notification.IsRepeatable ? notification.RepeatInterval : null,
            }
        );

    public void Cleanup() => center.CancelScheduled();
}

/// <summary>The scheduler for a platform without notifications.</summary>
sealed class EmptyNotificationScheduler : INotificationScheduler
{
    public event Action<string?>? OnNotificationReceived;

    /// <summary>Acts as if a notification without data had arrived.</summary>
    public void Test() => OnNotificationReceived?.Invoke(null);

    public void Initialize() { }

    public bool NeedShowRegisterPopup() => false;

    public bool IsRegistered() => false;

    public Task<bool> Register() => Task.FromResult(false);

    public void Schedule(int index, Notification notification) =>
        Log.Info(
            $"{notification.ID} - {notification.Title} + {notification.Text} [{notification.Timestamp}] "
                + $"sound={notification.Sound} repeat={notification.IsRepeatable}"
        );

    public void Cleanup() { }
}
