namespace Game.Services.Notifications;

/// <summary>Plans the notifications of all producers once a minute, so that the plan is fresh when the player leaves.</summary>
[Setup(
    Grant = [SetupID.PushNotifications],
    Dependency = [SetupID.Profile, SetupID.Analytics, SetupID.GDPR, SetupID.Localization]
)]
sealed class NotificationManager(
    INotificationScheduler scheduler,
    NotificationTracker tracker,
    IProfileManager profiles
) : INotificationManager, ISetupable, ILateTick, IDisposable
{
    public const int SCHEDULING_INTERVAL = 60;

    [Inject]
    readonly List<INotificationProducer> _producers = [];

    readonly HashSet<string> _receivedNotificationNames = [];
    readonly HashSet<INotificationProducer> _failedProducers = [];
    bool _active;
    bool _isTimerActive;
    bool _isPaused;

    /// <summary>The times of the last and the next timed planning, in Unix seconds.</summary>
    long _lastScheduleTime;
    long _nextScheduleTime;

    public IReadOnlyList<INotificationProducer> Producers => _producers;
    public NotificationProfile Profile => profiles.Get<NotificationProfile>();

    static long Now => TimeMachine.NowUnixSeconds();

    public async Task<bool> Setup()
    {
        scheduler.OnNotificationReceived += OnNotificationReceived;
        scheduler.Initialize();
        await Register();
        return true;
    }

    /// <summary>Asks for the system's permission, once per profile, and then starts planning.</summary>
    public async Task Register()
    {
        if (!Profile.RegistrationComplete)
        {
            tracker.TrackPermission(
                scheduler.IsRegistered() || !scheduler.NeedShowRegisterPopup() || await scheduler.Register()
            );
            Profile.RegistrationComplete = true;
        }
        _active = true;
    }

    public void Schedule(long delay) => _nextScheduleTime = Now + delay;

    public void LateTick(float dt)
    {
        // Each pass puts off what is almost due, so planning while the player is away would never deliver anything.
        if (!_active || !_isTimerActive || _isPaused)
            return;
        var now = Now;
        if (now < _nextScheduleTime && now >= _lastScheduleTime)
            return;
        if (Constants.Admin)
            Log.Info(
                $"[Notification] Scheduling notifications. Last time scheduled: {_lastScheduleTime}, "
                    + $"diff: {now - _lastScheduleTime}"
            );
        _lastScheduleTime = now;
        Schedule(SCHEDULING_INTERVAL);
        Cleanup();
        if (scheduler.IsRegistered())
            Send(Build());
    }

    /// <summary>Records what has been delivered and cancels what is pending.</summary>
    public void Cleanup()
    {
        if (!_active)
            return;
        Profile.Flush(Now, CreatePlanner().Midnight);
        scheduler.Cleanup();
    }

    public List<Notification> Build() => CreatePlanner().Plan(Produce(producer => producer.ProduceNotification()));

    /// <summary>Builds the test notifications for a key, without daytime, limits or quiet hours.</summary>
    public List<Notification> Build(string debugKey) =>
        Produce(producer => producer.ProduceNotification(debugKey))
            .ConvertAll(entry => entry with { Timestamp = entry.Schedule.From, Interval = entry.Schedule.From - Now });

    public void Send(List<Notification> plan)
    {
        foreach (var (index, notification) in plan.Index())
        {
            Profile.Add(notification);
            scheduler.Schedule(index, notification);
            Log.Info(
                $"[Notification] Schedule: {notification.ID} - {Time.Format(notification.Timestamp, TimeFormat.g)} "
                    + $"estimate: {Time.Format(notification.Interval, TimeFormat.interval)}"
            );
        }
    }

    public void Dispose() => scheduler.OnNotificationReceived -= OnNotificationReceived;

    [EventHandler(ApplicationEventSignal.STARTED)]
    void OnApplicationStarted() => _isTimerActive = true;

    [EventHandler(ApplicationEventSignal.PAUSE)]
    void OnApplicationPause() => _isPaused = true;

    [EventHandler(ApplicationEventSignal.RESUME)]
    void OnApplicationResume()
    {
        Log.Info(
            $"[Notification] OnApplicationResume. Scheduler: {scheduler.GetType().Name}, "
                + $"active={_active}, isTimerActive={_isTimerActive}"
        );
        _isPaused = false;
        Cleanup();
        Schedule(0); // A window can be minimized again long before the next full minute.
    }

    void OnNotificationReceived(string? data)
    {
        var name = string.IsNullOrEmpty(data) ? "notification_received" : data;
        if (_receivedNotificationNames.Add(name))
            tracker.TrackAppOpen(name);
    }

    NotificationPlanner CreatePlanner()
    {
        var now = Now;
        return new(now, TimeMachine.ToLocalSeconds(now) - now, Profile.Notifications);
    }

    /// <summary>Joins what the producers offer. One that throws is skipped, and logged the first time.</summary>
    List<Notification> Produce(Func<INotificationProducer, IEnumerable<Notification>> produce)
    {
        var offered = new List<Notification>();
        foreach (var producer in _producers)
        {
            try
            {
                offered.AddRange(produce(producer));
            }
            catch (Exception ex)
            {
                if (_failedProducers.Add(producer))
                    Log.Error($"[Notification] {producer.GetType().Name}: {ex.Message}", ex);
            }
        }
        return offered;
    }
}
