using System.Diagnostics.CodeAnalysis;
using Game.Ports;

namespace Game.Core.UI;

public abstract class BaseWinScreenModel(string? template = null) : WindowModel(template)
{
    /// <summary>Completes with whether the player chose the next level rather than the home screen.</summary>
    public TaskCompletionSource<bool> ResultSource { get; } = new();

    protected override void OnDispose() => ResultSource.TrySetCanceled();
}

/// <param name="level">The zero-based id of the won level.</param>
/// <param name="forceMeta">Whether every button leads to the home screen.</param>
/// <param name="baseReward">The reward as it was paid.</param>
/// <param name="reward">The entries to show first.</param>
public class WinScreenModel(
    int level,
    Difficulty difficulty,
    bool forceMeta,
    RewardModel baseReward,
    Reward reward,
    string? template = null
) : BaseWinScreenModel(template)
{
    [Inject]
    readonly ICoinStreakManager _coinStreak = null!;
    int _limitNumberMultiplier;

    public int Level => level;
    public Difficulty Difficulty => difficulty;
    public bool ForceMeta => forceMeta;
    public RewardModel BaseReward => baseReward;

    /// <summary>The factor that one advert applies to the reward.</summary>
    public float RewardsMultiplier { get; set; }

    public IReadOnlyList<RewardEntry> DisplayedPacks { get; set; } = [.. reward.Entries];

    /// <summary>The number of adverts that have paid.</summary>
    public int NumberUseMultiplier { get; set; }

    IEnumerable<RewardEntry> PaidEntries =>
        baseReward.Rewards.SelectMany(paid => paid.Entries).Where(entry => entry.Pack != null);

    /// <param name="limit">The number of adverts allowed, or 0 for any number.</param>
    public WinScreenModel SetupAdMultiplier(float multiplier, int limit)
    {
        RewardsMultiplier = multiplier;
        _limitNumberMultiplier = limit;
        return this;
    }

    public bool CanAdMultiplierRewards() => _limitNumberMultiplier < 1 || NumberUseMultiplier < _limitNumberMultiplier;

    public bool CanShowAdButton()
    {
        Log.Info($"RewardsMultiplier {RewardsMultiplier} CanAdMultiplierRewards() {CanAdMultiplierRewards()}");
        return RewardsMultiplier > 1 && CanAdMultiplierRewards();
    }

    /// <summary>Gets what the next advert pays, unless the limit is reached.</summary>
    public bool TryGetAdRewards([NotNullWhen(true)] out RewardModel? rewardModel)
    {
        rewardModel = null;
        if (!CanAdMultiplierRewards())
            return false;
        var bonus = new Reward([.. PaidEntries.Select(entry => new RewardEntry(new(BonusOf(entry)), entry.View))]);
        rewardModel = new(TransactionType.Advt, PayloadGenerator.Generate(), bonus, TransactionSource.LEVEL_WIN);
        return true;
    }

    /// <summary>Counts an advert and shows the sum of everything that was paid.</summary>
    public void ApplyAdRewards()
    {
        if (!CanAdMultiplierRewards())
            return;
        NumberUseMultiplier++;
        DisplayedPacks =
        [
            .. PaidEntries.Select(entry => new RewardEntry(
                new(TotalOf(entry)),
                new WinScreenAdvertRewardView(entry.View)
            )),
        ];
    }

    /// <summary>Gets the shown entries with the coin streak applied. Returns whether that changed them.</summary>
    public bool TryGetCoinStreakRewards(out List<RewardEntry> rewards)
    {
        rewards = [.. DisplayedPacks];

        // After an advert the list shows what was paid, which includes the streak.
        if (Math.Abs(_coinStreak.Multiplier - 1) < 1e-6f || NumberUseMultiplier > 0)
            return false;
        rewards = rewards.ConvertAll(shown =>
        {
            var (entry, multiplier) = _coinStreak.MultiplyReward(shown);
            return new RewardEntry(entry.Item, new WinScreenRewardView(entry.View, multiplier - 1));
        });
        return true;
    }

    IPack BonusOf(RewardEntry entry) => entry.Pack!.Multiply((float)((decimal)RewardsMultiplier - 1));

    IPack TotalOf(RewardEntry entry) =>
        entry.Pack!.Merge(BonusOf(entry).Multiply(NumberUseMultiplier), out var total) ? total : entry.Pack;
}

public sealed class WinScreenEvent(string type) : Event(type)
{
    /// <summary>Asks the win screen to show its rewards multiplied by the coin streak.</summary>
    public const string APPLY_COIN_STREAK = "WinScreenEvent.APPLY_COIN_STREAK";
}
