using System.Diagnostics.CodeAnalysis;
using Game.Adverts;
using Game.Core.UI;
using Game.Progression;
using Game.Score;
using Kernel.Blocks;
using Kernel.CoreFeatures;
using Kernel.Level;
using Kernel.Mechanics.CoreCurrencies;
using Newtonsoft.Json;

namespace Game.Events.Cascades;

/// <summary>Lays a level's points on its blocks. A win pays all of them, whether or not each was taken.</summary>
sealed class CascadesCoreStrategy(CascadesStrategyConfig config, CascadesStrategyRecord record)
    : CoreFeatureScoreStrategy<CascadesStrategyConfig, CascadesStrategyRecord>(config, record)
{
    [Inject]
    readonly Random _random = null!;

    CascadesModel? _context;
    bool _isActive;
    int _adAmount;

    /// <summary>Points from the admin panel during the level. They are paid already, but cross stages with the win.</summary>
    int _cheatAmount;

    public override bool IsActive => _isActive;

    /// <summary>The points of the current level, including the advert's once it has been watched.</summary>
    public int TotalAmount { get; private set; }

    /// <summary>Divides points among blocks: an equal share of at least 1, and the remainder on the last block.</summary>
    public static IEnumerable<int> Divide(int points, int blocks)
    {
        var share = Math.Max(1, points / Math.Max(1, blocks));
        for (var i = 0; i < blocks; i++)
        {
            var amount = i == blocks - 1 ? points : share;
            if (amount > points)
                yield break;
            points -= amount;
            yield return amount;
        }
    }

    public override bool LevelInit(LevelModel level)
    {
        TotalAmount = _cheatAmount = 0;
        _isActive = false;
        if (_context is { AcceptsLevel: false })
            return false;
        var points = Config.GetPointsPerLevel(level.Difficulty).Random(_random);
        _adAmount = points * (Config.AdMultiplier - 1);
        var blocks = level.GetFeatures<IBlockColorFeature>().ToList().Shuffle(_random);
        foreach (var (block, amount) in blocks.Zip(Divide(points, blocks.Count)))
        {
            level.AddFeature(
                new CoreCurrencyFeatureModel(level.GetNextInstanceId(), block.OwnerID, amount) { Item = ScoreReference }
            );
            TotalAmount += amount;
            _isActive = true;
        }
        return _isActive;
    }

    public override void LevelExit() => _isActive = false;

    public override bool TryGetReward(bool multiplier, [NotNullWhen(true)] out RewardEntry? entry)
    {
        var points = new ConsumablePack(ScoreReference, TotalAmount);
        entry =
            _isActive && TotalAmount > 0 ? new(new(points), multiplier ? new WinScreenAdvertRewardView() : null) : null;
        return entry != null;
    }

    public override Task TryShowFeatureWinScreen() =>
        _context != null && _isActive && TotalAmount > 0
            ? _context.TryShowFeatureWinScreen(TotalAmount)
            : Task.CompletedTask;

    protected override void OnInitialize(IStrategyContext? context)
    {
        base.OnInitialize(context);
        _context = context as CascadesModel;
    }

    [EventHandler(ProgressionEvent.PUBLISH)]
    void OnLevelComplete(ProgressionEvent e)
    {
        if (e.WinStreak < 1)
            return;
        Collect(TotalAmount, CascadesModel.ScoreSource);
        TotalAmount += _cheatAmount;
        _context?.ClaimScore(TotalAmount);
    }

    [EventHandler(AdvertEvent.SUCCESS)]
    void OnAdMultiplier(AdvertEvent e)
    {
        if (_adAmount <= 0 || e.AdvertPlacement is not { Length: > 0 } id || id != Config.AdWinMultiplierPlacement)
            return;
        Collect(_adAmount, id);
        TotalAmount += _adAmount;
        _context?.ClaimScore(_adAmount);
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransactionComplete(Transaction transaction)
    {
        if (
            transaction.Source == TransactionSource.ADMIN
            && transaction.Packs.FirstOrDefault(pack => pack.Reference == ScoreReference) is ConsumablePack points
        )
            _cheatAmount += points.Amount;
    }
}

[JsonPolymorph]
sealed class CascadesStrategyConfig : CoreFeatureStrategyConfig
{
    [JsonProperty("PointsPerLevel")]
    public IReadOnlyList<PointsRange> PointsPerLevel { get; init; } = [];

    /// <summary>The factor that the win screen's advert applies to the level's points.</summary>
    [JsonProperty("AdMultiplier")]
    public int AdMultiplier { get; init; }

    /// <summary>The placement of that advert, or empty for none.</summary>
    [JsonProperty("AdWinMultiplierPlacement"), Names(typeof(IAdvertPlacementConfig))]
    public string? AdWinMultiplierPlacement { get; init; }

    public override Type RecordType => typeof(CascadesStrategyRecord);
    public override Type StrategyType => typeof(CascadesCoreStrategy);

    public bool HasValidPoints => !PointsPerLevel.Any(entry => entry.Range is { } range && range.From > range.To);

    public RangeInt GetPointsPerLevel(Difficulty difficulty) =>
        PointsPerLevel.FirstOrDefault(entry => entry.Difficulty == difficulty)?.Range ?? new();

    public sealed record PointsRange(Difficulty Difficulty, RangeInt? Range);
}

[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
sealed class CascadesCoreFeatureConfig : ICoreFeatureConfig
{
    [JsonProperty("Injectable")]
    public bool Injectable { get; init; }

    [JsonProperty("Template")]
    public TemplateReference? Template { get; init; }

    public Type FeatureType => typeof(CascadesCoreStrategy);
    public string FeatureName => nameof(CoreCurrencyFeatureModel);
}

[JsonPolymorph]
sealed class CascadesStrategyRecord(string id) : CoreFeatureScoreRecord(id);
