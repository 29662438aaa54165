using System.Diagnostics.CodeAnalysis;
using Game.MechanicSpoiler;
using Game.Score;
using Kernel.CoreFeatures;

namespace Game.Core.UI;

/// <summary>What the leagues add to the win screen.</summary>
public interface IWinScreenLeagues : IScoreCollector
{
    /// <summary>Gets the panel of the live tournament, if there is one.</summary>
    bool TryGetPlaceholderInjection([NotNullWhen(true)] out IUIModuleInjection? injection);
}

/// <summary>The win screen of the progression, with the panels and points of other features.</summary>
public sealed class WinScreen : BaseWinScreen<WinScreenModel>
{
    const string CoinStreakInjection = "CoinStreakInjectionModel";

    static readonly AudioReference Multiplied = new("sounds/reward");

    [Inject]
    readonly List<IInjectionProvider> _providers = [];

    [Inject]
    readonly CoreFeaturesManager _features = null!;

    [Inject]
    readonly IHapticManager _haptics = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly IWinScreenLeagues _leagues = null!;

    readonly UIModuleSlideShowInjector _slides = new();
    readonly GridLayoutModificationController _gridLayout = new(grid =>
    {
        grid.Columns = 4;
        grid.Cell = new(176, 190);
    })
    {
        {
            count => count <= 3,
            grid =>
            {
                grid.Columns = 3;
                grid.Cell = new(220, 200);
            }
        },
    };
    bool _hasAnySlide;
    bool _hasCoinStreakSlide;

    /// <summary>Returns the distinct panels. A coin streak comes first and a spoiler last, if both are there.</summary>
    public List<IUIModuleInjection> GetInjections()
    {
        var all = new List<IUIModuleInjection>();
        if (_leagues.TryGetPlaceholderInjection(out var placeholder))
            all.Add(placeholder);
        all.AddRange(_providers.SelectMany(provider => provider.GetInjections(WinRoots.Bottom)));
        all = [.. all.DistinctBy(injection => (injection.RootID, injection.InstanceID, injection.GetType().Name))];
        return all.Exists(IsCoinStreakInjection) && all.Exists(IsMechanicSpoilerInjection)
            ? [.. all.OrderBy(GetInjectionFlowRank).ThenBy(injection => injection.Order)]
            : all;
    }

    protected override void OnAwake()
    {
        Object.Add(_slides);
        RewardGrid.Object.Add(_gridLayout);
    }

    protected override async Task InitializeView(CancellationToken ct)
    {
        _slides.RejectAll();
        var injections = GetInjections();
        _hasAnySlide = false;
        _hasCoinStreakSlide = injections.Exists(IsCoinStreakInjection);
        foreach (var injection in injections)
        {
            if (injection is UIModuleInjectionExtended)
                _hasAnySlide |= await _slides.Inject(injection, ct);
            else
                await Modules.Inject(injection, ct);
        }
        _haptics.Play(HapticType.Success);
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        await base.ShowInitiation(ct);
        if (!_hasCoinStreakSlide)
            await ApplyCoinStreak();
        if (_hasAnySlide)
            // The slides stay while the screen closes: without them, its panel would collapse before the player's eyes.
            _slides.ActivateSliding(Model.CancellationToken).Forget();
    }

    protected override async Task UpdateRewards(List<RewardEntry> rewards, bool multiplier, CancellationToken ct)
    {
        rewards.AddRange(GetLeagueRewards(multiplier));
        foreach (var feature in _features.Features)
            if (feature.TryGetReward(multiplier, out var entry))
                rewards.Add(entry);
        _gridLayout.Apply(rewards.Count);
        await base.UpdateRewards(rewards, multiplier, ct);
        if (multiplier)
            _audio.PlaySound(Multiplied);
    }

    static bool IsCoinStreakInjection(IUIModuleInjection injection) => injection.GetType().Name == CoinStreakInjection;

    static bool IsMechanicSpoilerInjection(IUIModuleInjection injection) =>
        injection is MechanicWinScreenSpoilerInjectionModel;

    static int GetInjectionFlowRank(IUIModuleInjection injection) =>
        IsCoinStreakInjection(injection) ? 0
        : IsMechanicSpoilerInjection(injection) ? 2
        : 1;

    IEnumerable<RewardEntry> GetLeagueRewards(bool multiplier)
    {
        if (!_leagues.TryGet(out var strategies))
            return [];
        var bonus = multiplier ? (Model.RewardsMultiplier - 1) * Model.NumberUseMultiplier : 0;
        return from strategy in strategies.OfType<GameplayScoreStrategy>()
            where strategy.AdAmount >= 1
            let points = new ConsumablePack(strategy.ScoreReference, strategy.Amount + (int)(bonus * strategy.AdAmount))
            select new RewardEntry(new(points), multiplier ? new WinScreenAdvertRewardView() : null);
    }

    [EventHandler(WinScreenEvent.APPLY_COIN_STREAK)]
    Task ApplyCoinStreak() =>
        Model.TryGetCoinStreakRewards(out var rewards)
            ? UpdateRewards(rewards, multiplier: false, Model.CancellationToken)
            : Task.CompletedTask;
}
