using Newtonsoft.Json;

namespace Game.Services.Update;

enum UpdateStatus
{
    None = 0,
    Hard = 1,
    Soft = 2,
}

/// <summary>The newest versions whose players are invited (soft) or forced (hard) to update.</summary>
interface IUpdateVersions
{
    string? SoftVersion { get; }
    string? HardVersion { get; }
}

/// <param name="Platform">One of <see cref="Device.Platforms"/>.</param>
sealed record PlatformUpdateVersions(string? Platform, string? SoftVersion, string? HardVersion) : IUpdateVersions;

/// <summary>The versions that must update, and the reward for doing so. The manifest can replace it.</summary>
sealed class HardSoftUpdateConfig : RemoteConfig<HardSoftUpdateConfig>, IUpdateVersions
{
    /// <summary>Versions that take the place of the default ones on a platform.</summary>
    [JsonProperty("PlatformVersions")]
    public List<PlatformUpdateVersions?> PlatformVersions { get; init; } = [];

    [JsonProperty("SoftVersion")]
    public string? SoftVersion { get; init; }

    [JsonProperty("HardVersion")]
    public string? HardVersion { get; init; }

    [JsonProperty("DescriptionSoftLocaleKey"), Names(typeof(LocalizationText))]
    public string DescriptionSoftLocaleKey { get; init; } = "update.soft.text";

    [JsonProperty("DescriptionHardLocaleKey"), Names(typeof(LocalizationText))]
    public string DescriptionHardLocaleKey { get; init; } = "update.hard.text";

    [JsonProperty("Reward")]
    public Reward Reward { get; init; } = new();

    public UpdateStatus GetStatus(string platform, Version current)
    {
        var versions = PlatformVersions.Find(entry => entry?.Platform == platform) ?? (IUpdateVersions)this;
        return NeedsUpdate(versions.HardVersion) ? UpdateStatus.Hard
            : NeedsUpdate(versions.SoftVersion) ? UpdateStatus.Soft
            : UpdateStatus.None;

        bool NeedsUpdate(string? text) => Version.TryParse(text, out var newest) && current <= newest;
    }
}

/// <summary>The shipped update configuration and the conditions under which the prompt may appear.</summary>
sealed class HardSoftUpdateSettings(HardSoftUpdateConfig config) : RemoteConfigSettings<HardSoftUpdateConfig>(config)
{
    [JsonProperty("Requirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public List<IRequirement> Requirements { get; init; } = [];

    /// <summary>The template of the prompt, or null for the standard window.</summary>
    [JsonProperty("WindowAsset")]
    public string? WindowAsset { get; init; }
}
