using Newtonsoft.Json;

namespace Kernel.Configs;

/// <summary>An alternative progression for a segment of players.</summary>
public sealed class ProgressionConfig : RemoteConfig<ProgressionConfig>, IProgressionConfig
{
    [JsonProperty("CurveID")]
    public string CurveID { get; set; } = "";

    /// <summary>The id of a registered level group.</summary>
    [JsonProperty("GroupID")]
    public string GroupID { get; set; } = "";

    [JsonProperty("LoopStart")]
    public int LoopStart { get; set; }

    [JsonProperty("HardLevelStart")]
    public int HardLevelStart { get; set; }

    [JsonProperty("HardLevelStep")]
    public int HardLevelStep { get; set; }

    [JsonProperty("NormalLevelReward")]
    public LevelReward NormalLevelReward { get; set; } = new();

    [JsonProperty("HardLevelReward")]
    public LevelReward HardLevelReward { get; set; } = new();

    public ILevelGroupInfo Levels { get; internal set; } = null!;
    ILevelReward IProgressionConfig.NormalLevelReward => NormalLevelReward;
    ILevelReward IProgressionConfig.HardLevelReward => HardLevelReward;
}

public sealed class ProgressionExperienceKey() : ExperienceKey<IProgressionConfig>(KEY)
{
    public const string KEY = "progression";

    public static ProgressionExperienceKey Instance { get; } = new();
}

/// <param name="levelGroups">The level groups by id.</param>
[JsonPolymorph]
public sealed class ProgressionExperienceConfig(
    ProgressionConfig config,
    IReadOnlyDictionary<string, GroupLevelsConfig>? levelGroups
) : ExperienceOverride<ProgressionConfig>(config)
{
    public override string ID => ProgressionExperienceKey.KEY;

    public override bool TryGet<T>(IExperienceKey<T> key, out T? value)
        where T : default
    {
        value = default;
        if (key.ID != ID)
            return false;
        var current = Config;
        if (FindFault(current) is { } fault)
            throw new InvalidOperationException(fault);
        current.Levels = levelGroups![current.GroupID];
        return TryResolve(ProgressionExperienceKey.Instance, current, key, out value);
    }

    protected override string? FindFault(ProgressionConfig config) =>
        string.IsNullOrWhiteSpace(config.GroupID) ? "ProgressionExperienceConfig level group ID is not configured."
        : levelGroups?.GetValueOrDefault(config.GroupID) == null
            ? $"Level group '{config.GroupID}' is not registered in ProgressionExperienceConfig."
        : null;
}

public sealed class ProgressionExperienceSettings(IExperienceResolver resolver)
    : ExperienceSettings<IProgressionConfig>(resolver, ProgressionExperienceKey.Instance)
{
    /// <summary>The overriding progression, or <c>null</c> if the player's experience has none.</summary>
    public IProgressionConfig? Config => Value;
}
