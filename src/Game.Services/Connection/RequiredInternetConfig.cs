using Newtonsoft.Json;

namespace Game.Services.Connection;

/// <summary>Whether the game may only be played online, and how often that is checked.</summary>
public sealed class RequiredInternetConfig : RemoteConfig<RequiredInternetConfig>
{
    [JsonProperty("Enabled")]
    public bool Enabled { get; init; }

    /// <summary>The seconds between checks while no alert is shown.</summary>
    [JsonProperty("CheckIntervalSeconds")]
    public int CheckIntervalSeconds { get; init; } = 30;

    /// <summary>The seconds between checks while the alert is shown.</summary>
    [JsonProperty("RetryIntervalSeconds")]
    public int RetryIntervalSeconds { get; init; } = 15;
}

sealed class RequiredInternetConnectionKey() : ExperienceKey<RequiredInternetConfig>(KEY, new())
{
    public const string KEY = "required_internet_connection";

    public static RequiredInternetConnectionKey Instance { get; } = new();
}

/// <summary>Gives an experience its own <see cref="RequiredInternetConfig"/>.</summary>
[JsonPolymorph]
public sealed class RequiredInternetExperienceConfig(RequiredInternetConfig config)
    : ConfigExperience<RequiredInternetConfig>(RequiredInternetConnectionKey.Instance, config);

sealed class RequiredInternetConnectionSettings(IExperienceResolver resolver)
    : ExperienceSettings<RequiredInternetConfig>(resolver, RequiredInternetConnectionKey.Instance)
{
    public bool Enabled => Value!.Enabled;
    public int CheckIntervalSeconds => Math.Max(1, Value!.CheckIntervalSeconds);
    public int RetryIntervalSeconds => Math.Max(1, Value!.RetryIntervalSeconds);
}
