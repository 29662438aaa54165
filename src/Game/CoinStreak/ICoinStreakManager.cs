namespace Game.CoinStreak;

/// <summary>Multiplies level rewards during a streak of wins. Inject it as optional.</summary>
public interface ICoinStreakManager
{
    float Multiplier { get; }

    /// <summary>Returns a new list in which the items that the streak applies to are multiplied.</summary>
    IReadOnlyList<RewardEntry> MultiplyRewards(IReadOnlyList<RewardEntry> rewards);

    /// <summary>Returns the multiplied entry and the factor used, which is 1 for other items.</summary>
    (RewardEntry Entry, float Multiplier) MultiplyReward(RewardEntry reward);
}
