namespace Game.Ports;

/// <summary>Multiplies level rewards during a streak of wins.</summary>
public interface ICoinStreakManager
{
    /// <summary>Whether a coin streak is active.</summary>
    bool IsAvailable { get; }

    /// <summary>The factor of the streak with which the current level began; at least 1.</summary>
    float Multiplier { get; }

    /// <summary>Returns the factor with which the next level would begin for an item; at least 1.</summary>
    float GetNextMultiplier(ItemReference item);

    /// <summary>Returns a new list in which the items that the streak applies to are multiplied.</summary>
    IReadOnlyList<RewardEntry> MultiplyRewards(IReadOnlyList<RewardEntry> rewards);

    /// <summary>Returns what an amount of an item becomes, rounded as the payment is.</summary>
    int GetAmount(ItemReference itemReference, int amount);

    /// <summary>Returns the multiplied entry and the factor used, which is 1 for other items.</summary>
    (RewardEntry Entry, float Multiplier) MultiplyReward(RewardEntry reward);
}
