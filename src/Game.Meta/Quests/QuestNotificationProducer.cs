namespace Game.Meta.Quests;

/// <summary>Reminds the player of a gift that can be claimed, and of the next day's quests.</summary>
/// <param name="prefix">The prefix of the IDs.</param>
abstract class QuestNotificationProducer(string prefix) : INotificationProducer
{
    const int HasReward = 1,
        QuestsUpdated = 2;

    const long DEFAULT_COUNTDOWN = 1800,
        DebugDelay = 10;

    public IReadOnlyList<string> NotificationKeys { get; } =
    [$"notification.{prefix}.has_reward", $"notification.{prefix}.quests_updated"];

    /// <summary>The running feature, or <c>null</c> while it is inactive.</summary>
    protected abstract (
        QuestSetRecord Record,
        IQuestRewardSettings Settings,
        QuestProgressModel DayBar
    )? Running { get; }

    public IReadOnlyList<Notification> ProduceNotification()
    {
        if (Running is not var (record, settings, bar))
            return [];
        var left = QuestDay.SecondsLeft;
        var updated = Produce(QuestsUpdated, left, left + TimeMachine.DAY_IN_S);
        return bar.CanGrant(record.Uncollected.Sum(quest => settings.GetReward(quest.Difficulty)))
            ? [Produce(HasReward, DEFAULT_COUNTDOWN, left), updated]
            : [updated];
    }

    public IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
        NotificationKeys.IndexOf(key => key == debugKey) is >= 0 and var index
            ? [Produce(index + 1, DebugDelay, 2 * TimeMachine.DAY_IN_S)]
            : [];

    /// <summary>Returns the prefix of a notification's two text keys.</summary>
    protected abstract string KeyOf(int id);

    Notification Produce(int id, long interval, long range) =>
        new NotificationData
        {
            ID = $"{prefix}{id}",
            Priority = id == HasReward ? 50 : 60,
            Title = $"{KeyOf(id)}.header",
            Text = $"{KeyOf(id)}.desc",
            Delay = interval,
            Range = range,
        }.At(TimeMachine.NowUnixSeconds());
}
