namespace Game.Boosters;

public sealed class HelpersExperienceKey : IExperienceKey<HelpersRemoteConfig>
{
    public static HelpersExperienceKey Instance { get; } = new();

    public string ID => "helpers";
    public HelpersRemoteConfig? DefaultValue => null;
}

/// <summary>The booster settings of one experience preset.</summary>
public sealed class HelpersExperienceConfig(HelpersRemoteConfig config)
    : ExperienceOverride<HelpersRemoteConfig>(config)
{
    public override string ID => HelpersExperienceKey.Instance.ID;

    public override bool TryGet<T>(IExperienceKey<T> key, out T? value)
        where T : default => TryResolve(HelpersExperienceKey.Instance, Config, key, out value);
}

public sealed class HelpersExperienceSettings(IExperienceResolver resolver)
    : ExperienceSettings<HelpersRemoteConfig>(resolver, HelpersExperienceKey.Instance)
{
    /// <summary>The overriding settings, or <c>null</c> if the player's experience has none.</summary>
    public HelpersRemoteConfig? Config => Value;
}
