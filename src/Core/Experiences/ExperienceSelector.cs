using Newtonsoft.Json;

namespace Core.Experiences;

/// <summary>The preset of this player, chosen once and kept.</summary>
[JsonPolymorph]
public sealed class ExperienceProfile : ProfileRecord
{
    [JsonProperty("PresetID")] string? _presetID;

    public string? PresetID
    {
        get => _presetID;
        set => Set(ref _presetID, value);
    }
}

/// <summary>Which kind of campaign brought the player.</summary>
public enum AdvertTag { ROAS, adROAS, hybridROAS, incent }

/// <summary>Knows the campaign that brought the player.</summary>
public interface IAttribution
{
    /// <summary>Waits until it is known.</summary>
    Task<AdvertTag> GetAdvertTag();
}

/// <summary>Players on a desktop come by themselves.</summary>
public sealed class NoAttribution : IAttribution
{
    public Task<AdvertTag> GetAdvertTag() => Task.FromResult(AdvertTag.hybridROAS);
}

/// <summary>The first preset with the player's tag is taken; without one the player gets the default experience.</summary>
public sealed record ExperienceSelectionConfig(params IReadOnlyList<(AdvertTag Tag, ExperiencePreset Preset)> Presets)
{
    public ExperiencePreset? Get(AdvertTag tag) => Presets.FirstOrDefault(binding => binding.Tag == tag).Preset;
    public ExperiencePreset? Get(string presetID) => Presets.FirstOrDefault(binding => binding.Preset.ID == presetID).Preset;
}

/// <summary>Chooses the player's experience at the first start, and finds it again at every other.</summary>
[Setup(Grant = [SetupID.Experience], Dependency = [SetupID.Profile, SetupID.GDPR])]
public sealed class ExperienceSelector : ISetupable
{
    [Inject] readonly IProfileManager _profileManager = null!;
    [Inject] readonly ExperienceResolver _resolver = null!;
    [Inject] readonly ExperienceSelectionConfig _selectionConfig = null!;
    [Inject] readonly IAttribution _attribution = null!;

    public async Task<bool> Setup()
    {
        var profile = _profileManager.Get<ExperienceProfile>();
        if (string.IsNullOrWhiteSpace(profile.PresetID)) profile.PresetID = await Choose();
        var preset = profile.PresetID == ExperienceResolver.DEFAULT_ID
            ? null
            : _selectionConfig.Get(profile.PresetID)
                ?? throw new InvalidOperationException($"Experience preset '{profile.PresetID}' is not configured.");
        _resolver.Initialize(profile.PresetID, preset);
        return true;
    }

    async Task<string> Choose()
    {
        var tag = await _attribution.GetAdvertTag();
        var preset = _selectionConfig.Get(tag);
        if (preset is { ID: "" }) throw new InvalidOperationException($"Experience preset for advert tag '{tag}' is not configured.");
        return preset?.ID ?? ExperienceResolver.DEFAULT_ID;
    }
}

public static class ExperienceInstaller
{
    public static void Install(Container project, ExperienceSelectionConfig? selectionConfig = null)
    {
        project.BindIfUnbound<IAttribution, NoAttribution>();
        project.Bind(selectionConfig ?? new());
        project.Bind<ExperienceResolver>().Eager();
        project.BindSetup<ExperienceSelector>();
    }
}
