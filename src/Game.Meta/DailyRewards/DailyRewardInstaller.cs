namespace Game.Meta.DailyRewards;

static class DailyRewardInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<DailyRewardMediator>();
        project.Bind<DailyRewardSettings>();
        project.Bind<DailyRewardExperienceSettings>();
        project.Bind(new HomeServices(state => state.Bind<DailyRewardManager>().Eager()));
    }
}

/// <summary>Lets services of the whole game reach the manager of the home screen.</summary>
sealed class DailyRewardMediator
{
    public DailyRewardManager? DailyRewardManager { get; set; }

    /// <summary>The last configuration whose fault was logged, so that each visit home does not repeat it.</summary>
    public DailyRewardConfig? Refused { get; set; }
}

/// <summary>Announces the end of both cooldowns.</summary>
sealed class DailyRewardNotificationProducer(DailyRewardMediator mediator) : INotificationProducer
{
    const int Free = 1,
        Chain = 2;
    const long DebugDelay = 10;

    public IReadOnlyList<string> NotificationKeys { get; } =
    ["notification.dailybonus.free_cooldown", "notification.dailybonus.chain_cooldown"];

    public IReadOnlyList<Notification> ProduceNotification()
    {
        var notifications = new List<Notification>();
        if (mediator.DailyRewardManager is not { IsActive: true } manager)
            return notifications;
        if (manager.IsFreeRewardCollected())
            notifications.Add(Produce(Free, manager.GetFreeRewardEstimatedTime()));
        if (manager.IsChainRewardCooldownActive())
            notifications.Add(Produce(Chain, manager.GetChainRewardEstimatedTime()));
        return notifications;
    }

    public IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
        NotificationKeys.IndexOf(key => key == debugKey) is >= 0 and var index ? [Produce(index + 1, DebugDelay)] : [];

    static Notification Produce(int id, long delay) =>
        new NotificationData
        {
            ID = $"dailyreward_{id}",
            Priority = id == Free ? 30 : 40,
            Title = id == Free ? "dailybonus.notif.01.head" : "dailybonus.notif.02.head",
            Text = id == Free ? "dailybonus.notif.01.desc" : "dailybonus.notif.02.desc",
            Delay = delay,
            Range = 2 * TimeMachine.DAY_IN_S,
        }.At(TimeMachine.NowUnixSeconds());
}
