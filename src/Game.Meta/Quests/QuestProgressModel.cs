using Game.Meta.LiveOps;

namespace Game.Meta.Quests;

/// <summary>A bar of points whose thresholds are granted strictly in order.</summary>
/// <param name="source">The transaction source.</param>
/// <param name="texts">The keys of the reward window: the header of a gift, that of leftovers, and the footer.</param>
public abstract class QuestProgressModel(
    string source,
    (string Gift, string Left, string Footer) texts,
    ItemManager items,
    RewardManager rewards
)
{
    public abstract IReadOnlyList<ThresholdData> RewardThresholds { get; }
    public abstract ItemReference PointItem { get; }

    /// <summary>The points at which the bar is full.</summary>
    public abstract int PointsCap { get; }

    /// <summary>The points that the player last saw.</summary>
    public abstract int ProgressLastValue { get; set; }

    /// <summary>The number of granted thresholds, which is the index of the next one.</summary>
    public abstract int RewardGrantedIndex { get; protected set; }

    public bool Completed => RewardGrantedIndex >= RewardThresholds.Count;

    public int GetPoints() => items.IsRegistered(PointItem) ? items.Get<ConsumablePack>(PointItem).Amount : 0;

    public bool IsThresholdReached(int index) => index < RewardGrantedIndex;

    /// <summary>Returns whether the next threshold is reached, with some points more.</summary>
    public bool CanGrant(int morePoints = 0) =>
        !Completed && GetPoints() + morePoints >= RewardThresholds[RewardGrantedIndex].Value;

    /// <summary>Returns the chest that stands for a threshold. The last one is the grandest.</summary>
    public ChestKind ChestOf(int index) => StageStrip.ChestOf(index, RewardThresholds.Count);

    /// <summary>Grants the next threshold if it is reached.</summary>
    /// <returns>The reward window, or <c>null</c> if there is nothing to show.</returns>
    public IUILifecycle? TryGrantThresholdReward()
    {
        if (!CanGrant())
            return null;
        var index = RewardGrantedIndex++;
        if (RewardThresholds[index].Reward.Count == 0)
            return null;
        var payload = PayloadGenerator.Generate();
        Track("user", payload, index);
        return Pay([(payload, Reward.Of(RewardThresholds[index].Reward))], texts.Gift);
    }

    /// <summary>Grants every reached threshold in one window.</summary>
    /// <inheritdoc cref="TryGrantThresholdReward" path="/returns"/>
    public IUILifecycle? TryGrantRewards()
    {
        var granted = new List<(string, Reward)>();
        while (CanGrant())
        {
            var payload = PayloadGenerator.Generate();
            granted.Add((payload, Reward.Of(RewardThresholds[RewardGrantedIndex++].Reward)));
            Track("auto", payload, null);
        }
        return granted.Count == 0 ? null : Pay(granted, texts.Left);
    }

    /// <summary>Takes all points away and starts the thresholds again.</summary>
    public void ClearProgress()
    {
        ProgressLastValue = 0;
        RewardGrantedIndex = 0;
        SetPoints(0, source);
    }

    /// <summary>Sets the balance by one transaction, and returns the resulting balance.</summary>
    public int SetPoints(int points, string transactionSource)
    {
        items.Apply(new(TransactionType.Game, new ConsumablePack(PointItem, points - GetPoints()), transactionSource));
        return GetPoints();
    }

    /// <param name="grantSource">"user" for a gift that opened in the window, otherwise "auto".</param>
    /// <param name="index">The threshold of a gift that opened in the window.</param>
    protected abstract void Track(string grantSource, string payload, int? index);

    /// <summary>Called when the last threshold is paid.</summary>
    protected virtual void OnCompleted() { }

    RewardScreenModel? Pay(List<(string Payload, Reward Reward)> granted, string header)
    {
        if (Completed)
            OnCompleted();
        granted.RemoveAll(pair => pair.Reward.IsEmpty);
        if (granted.Count == 0)
            return null;
        var model = new RewardModel(TransactionType.Game, granted, source) { Header = header, Footer = texts.Footer };
        var screen = RewardScreenModel.For(model, new RewardChestInjection(ChestOf(RewardGrantedIndex - 1)));
        return rewards.StoreAndApply(model, screen);
    }
}
