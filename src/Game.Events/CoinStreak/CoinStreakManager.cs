using Game.Meta.LiveOps;
using Game.Ports;

namespace Game.Events.CoinStreak;

/// <inheritdoc cref="ICoinStreakManager"/>
sealed class CoinStreakManager : FeatureManager<CoinStreakModel>, ICoinStreakManager
{
    public override int Priority => 110;
    public bool IsAvailable => Model != null;

    /// <summary>The staked streak, or 0 if no coin streak is active.</summary>
    public int WinStreak => Model?.CashedWinStreak ?? 0;
    public float Multiplier => MultiplierOf(Model);

    public static float MultiplierOf(CoinStreakModel? model) =>
        Math.Max(1, model?.GetMultiplier(model.CashedWinStreak) ?? 1);

    public float GetNextMultiplier(ItemReference item) =>
        Model is { } streak && IsAllowed(item) ? Math.Max(1, streak.GetMultiplier(streak.Record.WinStreak)) : 1;

    public IReadOnlyList<RewardEntry> MultiplyRewards(IReadOnlyList<RewardEntry> rewards) =>
        [.. rewards.Select(reward => MultiplyReward(reward).Entry)];

    public int GetAmount(ItemReference itemReference, int amount) =>
        AppliesTo(itemReference)
            ? ((CountPack)new ConsumablePack(itemReference, amount).Multiply(Multiplier)).Amount
            : amount;

    public (RewardEntry Entry, float Multiplier) MultiplyReward(RewardEntry reward) =>
        reward.Pack is { } pack && AppliesTo(pack.Reference)
            ? (new(new(pack.Multiply(Multiplier))), Multiplier)
            : (reward, 1);

    // News messages cannot link to the coin streak.
    public override bool CanShow(string eventId) => false;

    public override void Show(string eventId) { }

    bool IsAllowed(ItemReference item) => Model?.Config.GameplayBalance.AllowedRewards.Contains(item) == true;

    bool AppliesTo(ItemReference item) => IsAllowed(item) && !StreakMultiplier.AreEqual(Multiplier, 1);
}

[JsonPolymorph]
sealed class RequirementCoinStreakAnyActive : RequirementAnyActive<CoinStreakModel>;

/// <summary>Compares the staked streak.</summary>
[JsonPolymorph]
sealed class RequirementCoinStreakWinStreak : FeatureRequirement<CoinStreakModel, int>
{
    protected override int Evaluate(IEnumerable<CoinStreakModel> models) =>
        models.FirstOrDefault(model => model.IsActive)?.CashedWinStreak ?? 0;
}

/// <summary>Compares the factor of the staked streak.</summary>
[JsonPolymorph]
sealed class RequirementCoinStreakMultiplier : FeatureRequirement<CoinStreakModel, float>
{
    protected override float Evaluate(IEnumerable<CoinStreakModel> models) =>
        CoinStreakManager.MultiplierOf(models.FirstOrDefault(model => model.IsActive));
}
