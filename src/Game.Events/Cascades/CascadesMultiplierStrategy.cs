using System.Diagnostics.CodeAnalysis;
using Game.Progression;
using Game.Score;
using Kernel.Level;
using Newtonsoft.Json;

namespace Game.Events.Cascades;

/// <summary>Pays every win, times a multiplier that steps up with each win and starts over after a loss.</summary>
sealed class CascadesMultiplierStrategy(
    CascadesMultiplierStrategyConfig config,
    CascadesMultiplierStrategyRecord record
) : CoreFeatureScoreStrategy<CascadesMultiplierStrategyConfig, CascadesMultiplierStrategyRecord>(config, record)
{
    [Inject]
    readonly IProgressionManager _progression = null!;

    CascadesModel? _context;
    bool _isActive;

    public override bool IsActive => _isActive;
    public IReadOnlyList<int> Multipliers => Config.Multipliers;

    /// <summary>
    /// The multiplier of the level in play, which is also the one on screen. The record already holds that of the next
    /// win, so that views can show a step or a fall.
    /// </summary>
    public int CurrentMultiplier { get; private set; }
    public bool ShouldResetMultiplier => Record.ShouldResetMultiplier;

    /// <summary>Called once a fall has been shown.</summary>
    public void OnMultiplierReset()
    {
        CurrentMultiplier = Record.CurrentMultiplier;
        Record.ShouldResetMultiplier = false;
    }

    public override bool LevelInit(LevelModel level)
    {
        _isActive = _context is not { AcceptsLevel: false };
        if (_isActive)
            CurrentMultiplier = Record.CurrentMultiplier;
        return _isActive;
    }

    public override void LevelExit()
    {
        if (!Record.ShouldResetMultiplier)
            CurrentMultiplier = Record.CurrentMultiplier;
        _isActive = false;
    }

    public override bool TryGetReward(bool multiplier, [NotNullWhen(true)] out RewardEntry? entry)
    {
        entry = null;
        return false;
    }

    public override Task TryShowFeatureWinScreen() =>
        _context != null && _isActive && Config.PointsPerLevel > 0
            ? _context.TryShowFeatureWinScreen(Config.PointsPerLevel, isMultiplied: true)
            : Task.CompletedTask;

    protected override void OnInitialize(IStrategyContext? context)
    {
        base.OnInitialize(context);
        _context = context as CascadesModel;
        if (Record.CurrentMultiplier == 0)
            SetInitialMultiplier();
        CurrentMultiplier = Record.CurrentMultiplier;
        if (_progression.DeferredLose && !Record.ShouldResetMultiplier)
            Fall();
    }

    void SetInitialMultiplier() => Record.CurrentMultiplier = Multipliers is [var first, ..] ? first : 1;

    void Fall()
    {
        SetInitialMultiplier();
        Record.ShouldResetMultiplier = true;
    }

    [EventHandler(ProgressionEvent.PUBLISH)]
    void OnLevelComplete(ProgressionEvent e)
    {
        if (e.WinStreak < 1)
        {
            Fall();
            return;
        }
        var amount = Config.PointsPerLevel * CurrentMultiplier;
        Collect(amount, CascadesModel.ScoreSource);
        if (CurrentMultiplier < Multipliers[^1])
            Record.CurrentMultiplier = Multipliers.First(next => next > CurrentMultiplier);
        _context?.ClaimScore(amount);
        Record.ShouldResetMultiplier = false;
    }
}

[JsonPolymorph]
sealed class CascadesMultiplierStrategyConfig : CoreFeatureStrategyConfig
{
    /// <summary>The points of a win before the multiplier, whatever the level's difficulty.</summary>
    [JsonProperty("PointsPerLevel")]
    public int PointsPerLevel { get; init; }

    [JsonProperty("Multipliers")]
    public IReadOnlyList<int> Multipliers { get; init; } = [];

    public override Type RecordType => typeof(CascadesMultiplierStrategyRecord);
    public override Type StrategyType => typeof(CascadesMultiplierStrategy);
}

[JsonPolymorph]
sealed class CascadesMultiplierStrategyRecord(string id) : CoreFeatureScoreRecord(id)
{
    /// <summary>The multiplier of the next win; 0 before it is first set.</summary>
    [JsonProperty("CurrentMultiplier")]
    public int CurrentMultiplier
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether a fall has not been shown yet.</summary>
    [JsonProperty("ShouldResetMultiplier")]
    public bool ShouldResetMultiplier
    {
        get;
        set => Set(ref field, value);
    }
}
