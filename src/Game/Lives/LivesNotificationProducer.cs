namespace Game.Lives;

/// <summary>Tells an absent player that their lives are full again.</summary>
sealed class LivesNotificationProducer(LivesManager lives, LivesConfig config) : INotificationProducer
{
    const string MaximumKey = "lives_maximum";
    const int DebugDelay = 10;

    public IReadOnlyList<string> NotificationKeys => [MaximumKey];

    public IReadOnlyList<Notification> ProduceNotification() =>
        lives.MissingLives > 0 ? Produce(lives.Rechargeable.GetRechargeTime(full: true)) : [];

    public IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
        debugKey == MaximumKey ? Produce(DebugDelay) : [];

    IReadOnlyList<Notification> Produce(long delay) =>
        config.GetNotification(MaximumKey) is { } data ? [data.At(TimeMachine.NowUnixSeconds() + delay)] : [];
}
