namespace Kernel.Configs;

/// <summary>Provides the progression of the player's experience, or the default one.</summary>
public sealed class ProgressionConfigProvider(BalanceConfig defaultConfig, ProgressionExperienceSettings settings)
    : IProgressionConfigProvider
{
    public event Action? Updated;

    public string CurveID => Config.CurveID;
    public ILevelGroupInfo Levels => Config.Levels;
    public int LoopStart => Config.LoopStart;
    public int HardLevelStart => Config.HardLevelStart;
    public int HardLevelStep => Config.HardLevelStep;
    public ILevelReward NormalLevelReward => Config.NormalLevelReward;
    public ILevelReward HardLevelReward => Config.HardLevelReward;

    IProgressionConfig Config => settings.Config ?? defaultConfig;

    [ExperienceUpdateHandler(ProgressionExperienceKey.KEY)]
    void OnExperienceConfigUpdated() => Updated?.Invoke();
}
