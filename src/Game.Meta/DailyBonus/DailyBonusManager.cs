using Game.Meta.LiveOps;

namespace Game.Meta.DailyBonus;

public sealed class DailyBonusManager : FeatureManager<DailyBonusModel>;

[ActionPriority]
static class DailyBonusActionPriorities
{
    public const string DailyBonusStart = "DailyBonusStart";
    public const string DailyBonusReward = "DailyBonusReward";
}

/// <summary>Reports the first active daily bonus.</summary>
public sealed class DailyBonusTracker(DailyBonusManager manager)
{
    public void TrackStart() => Track("daily_bonus_start");

    public void TrackStreakUnlock(int day) => Track("daily_bonus_reward_unlock", dayRewardNumber: day);

    public void TrackStreakClaim(int day, string payload) => Track("daily_bonus_reward_claim", payload, day);

    public void TrackTotalUnlock(int number) => Track("daily_bonus_total_streak_unlock", totalRewardNumber: number);

    public void TrackTotalClaim(int milestoneDay, string payload) =>
        Track("daily_bonus_total_streak_claim", payload, totalRewardNumber: GetTotalRewardNumber(milestoneDay));

    /// <summary>Returns the position of a day's milestone, counted from 1.</summary>
    public int? GetTotalRewardNumber(int milestoneDay) =>
        manager.Model?.Config.Settings.Milestones.IndexOf(entry => entry.Day == milestoneDay) is >= 0 and int index
            ? index + 1
            : null;

    void Track(string name, string? payload = null, int? dayRewardNumber = null, int? totalRewardNumber = null)
    {
        (string Key, object? Value)[] more =
        [
            ("day_reward_number", dayRewardNumber),
            ("total_streak_reward_number", totalRewardNumber),
            ("payload", payload),
        ];
        manager.Model?.Track(name, Array.FindAll(more, property => property.Value != null));
    }
}

/// <summary>Reminds the player of the next day's bonus.</summary>
sealed class DailyBonusNotificationProducer(DailyBonusManager manager) : INotificationProducer
{
    const string Key = "dailybonus.notif.01";
    const long DebugDelay = 10;

    public IReadOnlyList<string> NotificationKeys { get; } = [Key];

    public IReadOnlyList<Notification> ProduceNotification() =>
        manager.Model is { IsDisposed: false } model ? [Produce(model.Countdown)] : [];

    public IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
        debugKey == Key ? [Produce(DebugDelay)] : [];

    static Notification Produce(long delay) =>
        new NotificationData
        {
            ID = "dailybonus1",
            Priority = 60,
            Title = "dailybonus.notif.01.header",
            Text = "dailybonus.notif.01.desc",
            Delay = delay,
            Range = TimeMachine.DAY_IN_S,
        }.At(TimeMachine.NowUnixSeconds());
}
