using System.Diagnostics.CodeAnalysis;
using Kernel.CoreFeatures;
using Kernel.Level;
using Newtonsoft.Json;

namespace Game.Score;

public abstract class CoreFeatureStrategyConfig : ScoreConfig
{
    [JsonProperty("CoreFeatureConfig"), JsonConverter(typeof(JsonConverterPolymorphic<ICoreFeatureConfig>))]
    public ICoreFeatureConfig? CoreFeatureConfig { get; init; }
}

public abstract class CoreFeatureScoreRecord(string id) : ScoreRecord(id);

/// <summary>A strategy that earns its points inside levels. It is a core feature until it is disposed.</summary>
public abstract class CoreFeatureScoreStrategy<TConfig, TRecord>(TConfig config, TRecord record)
    : ScoreStrategy<TConfig, TRecord>(config, record),
        ICoreFeature
    where TConfig : CoreFeatureStrategyConfig
    where TRecord : ScoreRecord
{
    public ICoreFeatureConfig? CoreFeatureConfig { get; } = config.CoreFeatureConfig;

    [Inject]
    protected CoreFeaturesManager CoreFeaturesManager { get; private set; } = null!;

    ICoreFeatureConfig? ICoreFeature.Config => CoreFeatureConfig;

    public abstract bool LevelInit(LevelModel level);

    public abstract void LevelExit();

    public abstract bool TryGetReward(bool multiplier, [NotNullWhen(true)] out RewardEntry? entry);

    public abstract Task TryShowFeatureWinScreen();

    protected override void OnInitialize(IStrategyContext? context) => CoreFeaturesManager.Register(this);

    protected override void OnDispose() => CoreFeaturesManager.Unregister(this);
}
