namespace Core.Rewards;

/// <summary>Lists packs in a tooltip.</summary>
/// <param name="key">The module's template; by default <see cref="RewardTooltipContent"/>.</param>
public sealed class RewardTooltipContentInjection(
    IReadOnlyList<IPack> packs,
    string? key = null,
    int order = int.MaxValue,
    bool showCount = true
) : UIModuleInjection(key ?? nameof(RewardTooltipContent), Tooltip.Root, "reward", order)
{
    public RewardTooltipContentInjection(
        Reward reward,
        string? key = null,
        int order = int.MaxValue,
        bool showCount = true
    )
        : this([.. reward.Packs], key, order, showCount) { }

    public IReadOnlyList<IPack> Packs => packs;
    public bool ShowCount => showCount;
}
