namespace Core.Experiences;

/// <summary>An override that supplies its configuration for one key.</summary>
public abstract class ConfigExperience<TConfig>(IExperienceKey<TConfig> configKey, TConfig config)
    : ExperienceOverride<TConfig>(config)
    where TConfig : RemoteConfig<TConfig>
{
    public override string ID => configKey.ID;

    public override bool TryGet<T>(IExperienceKey<T> key, out T? value)
        where T : default => TryResolve(configKey, Config, key, out value);
}
