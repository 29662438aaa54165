using Newtonsoft.Json;

namespace Core.Experiences;

/// <summary>The preset of this player, chosen once and kept.</summary>
[JsonPolymorph]
public sealed class ExperienceProfile : ProfileRecord
{
    [JsonProperty("PresetID")]
    string? _presetID;

    public string? PresetID
    {
        get => _presetID;
        set => Set(ref _presetID, value);
    }
}
