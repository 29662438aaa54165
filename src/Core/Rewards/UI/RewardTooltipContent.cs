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

public sealed class RewardTooltipContent : UIModule<RewardTooltipContentInjection>
{
    readonly PackListView _rewards = new(
        group: new Grid
        {
            Cell = new(150),
            Gap = new(8),
            Pack = Align.Center,
        }
    );

    protected override Element Build() => _rewards;

    protected override Task OnInitialize(CancellationToken ct) =>
        _rewards.Spawn(Injection.Packs, _ => Injection.ShowCount ? nameof(PackView) : nameof(PackIconView), ct);
}
