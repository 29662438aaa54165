using System.Diagnostics.CodeAnalysis;
using Game.Score;
using Kernel.Containers;
using Kernel.CoreFeatures;
using Kernel.Level;
using Kernel.Mechanics.RewardBoxes;

namespace Game.Meta.RewardBox;

sealed class RewardBoxCoreConfig : CoreFeatureStrategyConfig
{
    public override Type RecordType => typeof(RewardBoxCoreRecord);
    public override Type StrategyType => typeof(RewardBoxCoreStrategy);
}

[JsonPolymorph]
sealed class RewardBoxCoreRecord(string id) : CoreFeatureScoreRecord(id);

sealed class RewardBoxCoreFeatureConfig : ICoreFeatureConfig
{
    public Type FeatureType => typeof(RewardBoxCoreStrategy);
    public string FeatureName => nameof(RewardBoxFeatureModel);
    public bool Injectable { get; init; }
    public TemplateReference? Template { get; init; }
}

/// <summary>Hides a box on one covered container when a level is loaded.</summary>
sealed class RewardBoxCoreStrategy(RewardBoxCoreConfig config, RewardBoxCoreRecord record, Random random)
    : CoreFeatureScoreStrategy<RewardBoxCoreConfig, RewardBoxCoreRecord>(config, record)
{
    public const int LAYERS_LIMIT = 3;

    RewardBoxManager? _manager;
    bool _isActive;

    public override bool IsActive => _isActive;

    /// <summary>Returns the covered containers that are in neither the top nor the bottom layer.</summary>
    public static List<ContainerModel> FindCandidates(LevelModel level)
    {
        var containers = level.AllContainers.FindAll(container => container.IsOnField);
        var layers = new SortedSet<int>(containers.Select(container => container.Layer));
        return layers.Count < LAYERS_LIMIT
            ? []
            : containers.FindAll(container =>
                container.IsOverlapped && container.Layer != layers.Min && container.Layer != layers.Max
            );
    }

    public override bool LevelInit(LevelModel level)
    {
        _isActive = false;
        if (_manager == null || level.HasCreatedTutorial && !_manager.ForceOnLevel)
            return false;
        var candidates = FindCandidates(level);
        if (candidates.Count == 0 && _manager.ForceOnLevel)
            candidates = level.AllContainers.FindAll(container => container.IsOnField);
        if (candidates.Count == 0)
            return false;
        level.AddFeature(
            new RewardBoxFeatureModel(level.GetNextInstanceId(), candidates[random.Next(candidates.Count)].ID, _manager)
        );
        _manager.AddedToLevel();
        _isActive = true;
        return true;
    }

    public override void LevelExit()
    {
        _manager = null;
        _isActive = false;
    }

    public override bool TryGetReward(bool multiplier, [NotNullWhen(true)] out RewardEntry? entry)
    {
        entry = null;
        return false;
    }

    public override Task TryShowFeatureWinScreen() => Task.CompletedTask;

    protected override void OnInitialize(IStrategyContext? context)
    {
        _manager = context as RewardBoxManager;
        base.OnInitialize(context);
    }
}
