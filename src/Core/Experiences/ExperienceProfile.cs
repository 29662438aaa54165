using Newtonsoft.Json;

namespace Core.Experiences;

/// <summary>The preset of this player, chosen once and kept.</summary>
[JsonPolymorph]
public sealed class ExperienceProfile : ProfileRecord
{
    [JsonProperty("PresetID")]
    public string? PresetID
    {
        get;
        set => Set(ref field, value);
    }
}
