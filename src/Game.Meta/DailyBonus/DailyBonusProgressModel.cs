using Game.Badges;

namespace Game.Meta.DailyBonus;

public enum DailyBonusRewardState
{
    Locked = 0,
    Available = 1,
    Claimed = 2,
}

/// <summary>One track of the daily bonus: rewards that unlock day by day and are claimed by the player.</summary>
public abstract class DailyBonusProgressModel(
    IReadOnlyList<BonusConfig> rewards,
    DailyBonusProgressRecord record,
    string campaign
)
{
    [Inject]
    readonly BadgeDisplayManager _badges = null!;

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    public IReadOnlyList<BonusConfig> Rewards => rewards;
    public int Progress => record.Progress;
    public int ProgressVisual => record.ProgressVisual;
    public bool HasUnseenProgress => record.HasUnseenProgress;

    /// <summary>The progress from which the window starts its animation.</summary>
    public int SeenProgress => Math.Min(ProgressVisual, Progress);

    [Inject]
    protected RewardManager RewardManager { get; private set; } = null!;

    [Inject]
    protected DailyBonusTracker Tracker { get; private set; } = null!;
    protected virtual DailyBonusProgressRecord Record => record;

    public DailyBonusRewardState GetRewardState(BonusConfig? reward) => GetRewardState(reward, Progress);

    public DailyBonusRewardState GetRewardState(BonusConfig? reward, int progress) =>
        reward == null || progress < reward.Day ? DailyBonusRewardState.Locked
        : record.IsClaimed(reward.Day) ? DailyBonusRewardState.Claimed
        : DailyBonusRewardState.Available;

    /// <summary>Grants and shows a reward if it is available.</summary>
    public void TryClaimReward(BonusConfig reward)
    {
        if (!TryMarkRewardClaimed(reward))
            return;
        var payload = PayloadGenerator.Generate();
        var model = new RewardModel(TransactionType.Game, payload, Reward.Of(reward.Reward), DailyBonusModel.Source);
        RewardManager.StoreAndApply(
            model,
            new RewardScreenModel(model.Rewards, template: nameof(RewardScreen)) { Footer = "dailybonus.reward.tap" }
        );
        OnRewardClaimed();
        TrackRewardClaim(reward, payload);
        UpdateBadgeNotifications();
        _dispatcher.Dispatch(new DailyBonusEvent(DailyBonusEvent.UPDATED));
    }

    public bool TryMarkRewardClaimed(BonusConfig reward) =>
        GetRewardState(reward) == DailyBonusRewardState.Available && record.Claim(reward.Day);

    public virtual void Activate() => ResetWithVisualProgress(1);

    /// <summary>Puts the track on its first day without reporting that.</summary>
    public virtual void EnsureActiveProgress() => ResetWithVisualProgress(1);

    public virtual void ResetProgress() => ResetWithVisualProgress(0);

    public void Reset(int progress)
    {
        record.Progress = progress;
        record.ClearClaims();
    }

    public void ResetWithVisualProgress(int progress)
    {
        Reset(progress);
        ResetVisualProgress();
    }

    public void UpdateVisualProgress() => record.UpdateVisualProgress();

    public void ResetVisualProgress() => record.ResetVisualProgress();

    public string GetBadgeOwner(BonusConfig reward) => $"{campaign}.{GetType().Name}.{reward.Day}";

    public void UpdateBadgeNotifications()
    {
        foreach (var reward in rewards)
        {
            if (GetRewardState(reward) == DailyBonusRewardState.Available)
                _badges.Notify(GetBadgeOwner(reward), campaign);
            else
                _badges.ClearNotify(GetBadgeOwner(reward), campaign);
        }
    }

    public void ClearBadgeNotifications()
    {
        foreach (var reward in rewards)
            _badges.ClearNotify(GetBadgeOwner(reward), campaign);
    }

    protected virtual void OnRewardClaimed() { }

    protected abstract void TrackRewardClaim(BonusConfig reward, string payload);
}

/// <summary>
/// Seven days in a row. A missed day starts a new cycle; a finished one waits until all of it is claimed.
/// </summary>
public sealed class DailyBonusStreakProgressModel(
    IReadOnlyList<BonusConfig> rewards,
    DailyBonusStreakRecord record,
    string campaign
) : DailyBonusProgressModel(rewards, record, campaign)
{
    protected override DailyBonusStreakRecord Record => (DailyBonusStreakRecord)base.Record;

    public override void Activate()
    {
        Record.CycleNumber = 1;
        StartCycle();
    }

    public override void EnsureActiveProgress()
    {
        base.EnsureActiveProgress();
        Record.CycleNumber = Math.Max(1, Record.CycleNumber);
        Record.CompletedTimestamp = 0;
    }

    public override void ResetProgress()
    {
        base.ResetProgress();
        Record.CycleNumber = 0;
        Record.CompletedTimestamp = 0;
    }

    /// <param name="dayDelta">The days since the last one that was processed.</param>
    public void ProcessDay(long currentDayStartTimestamp, int dayDelta)
    {
        if (dayDelta > 1)
            ResetCycle();
        else if (Progress < DailyBonusSettings.STREAK_DAYS)
            Tracker.TrackStreakUnlock(++Record.Progress);
        else if (Record.CompletedTimestamp > 0 && Record.CompletedTimestamp < currentDayStartTimestamp)
            ResetCycle();
    }

    public void ResetCycle()
    {
        Record.CycleNumber++;
        ResetCycleProgress();
        TrackCycleStarted();
    }

    public void Restart()
    {
        ResetCycle();
        ResetVisualProgress();
    }

    public void StartCycle()
    {
        ResetCycleProgress();
        ResetVisualProgress();
        TrackCycleStarted();
    }

    public void ResetCycleProgress()
    {
        Reset(1);
        Record.CompletedTimestamp = 0;
    }

    public void TrackCycleStarted()
    {
        Tracker.TrackStart();
        Tracker.TrackStreakUnlock(1);
    }

    protected override void OnRewardClaimed()
    {
        if (Rewards.All(reward => Record.IsClaimed(reward.Day)))
            Record.CompletedTimestamp = TimeMachine.NowSeconds();
    }

    protected override void TrackRewardClaim(BonusConfig reward, string payload) =>
        Tracker.TrackStreakClaim(reward.Day, payload);
}

/// <summary>Counts the days on which the player came, however many were missed between them.</summary>
public sealed class DailyBonusTotalProgressModel(
    IReadOnlyList<BonusConfig> rewards,
    DailyBonusProgressRecord record,
    string campaign,
    int totalDays
) : DailyBonusProgressModel(rewards, record, campaign)
{
    public bool IsCompleted => Progress >= totalDays;

    public override void Activate()
    {
        base.Activate();
        TrackNewlyUnlockedRewards(0, Progress);
    }

    /// <summary>
    /// Moves on by one day. Returns the window of the restored rewards, if the track starts again with any.
    /// </summary>
    public IUILifecycle? ProcessDay(bool restoreRewards)
    {
        IUILifecycle? screen = null;
        if (IsCompleted)
        {
            screen = restoreRewards ? TryRestoreRewards() : null;
            Reset(0);
        }
        Record.Progress++;
        TrackNewlyUnlockedRewards(Progress - 1, Progress);
        return screen;
    }

    /// <summary>Grants all available milestones in one window, and returns it.</summary>
    public IUILifecycle? TryRestoreRewards()
    {
        var restored = new List<(string Payload, Reward Reward)>();
        foreach (var milestone in Rewards)
        {
            if (!TryMarkRewardClaimed(milestone))
                continue;
            restored.Add((PayloadGenerator.Generate(), Reward.Of(milestone.Reward)));
            TrackRewardClaim(milestone, restored[^1].Payload);
        }
        if (restored.Count == 0)
            return null;
        var model = new RewardModel(TransactionType.Game, restored, DailyBonusModel.Source);
        return RewardManager.StoreAndApply(model, RewardScreenModel.For(model));
    }

    public void TrackNewlyUnlockedRewards(int previousProgress, int currentProgress)
    {
        foreach (var (index, milestone) in Rewards.Index())
            if (milestone.Day > previousProgress && milestone.Day <= currentProgress)
                Tracker.TrackTotalUnlock(index + 1);
    }

    protected override void TrackRewardClaim(BonusConfig reward, string payload) =>
        Tracker.TrackTotalClaim(reward.Day, payload);
}
