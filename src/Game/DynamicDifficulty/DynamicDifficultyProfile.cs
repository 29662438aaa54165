using Newtonsoft.Json;

namespace Game.DynamicDifficulty;

[JsonPolymorph]
public sealed class DynamicDifficultyProfile : ProfileRecord
{
    [JsonProperty("IsActive")]
    public bool IsActive
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The local day of the activation, counted from 1970.</summary>
    [JsonProperty("ActivationDay")]
    public int ActivationDay
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The id of the step chosen in the admin panel.</summary>
    [JsonProperty("ForceLevel")]
    public string? ForceLevel
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The level for which <see cref="LastDifficulty"/> was chosen.</summary>
    [JsonProperty("LastLevelID")]
    public int LastLevelID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LastDifficulty")]
    public string? LastDifficulty
    {
        get;
        set => Set(ref field, value);
    }
}
