using System.ComponentModel.DataAnnotations;
using Game.Progression;
using Newtonsoft.Json;

namespace Game.Meta.Building;

[JsonPolymorph]
public sealed class MetaBuildingProfile : ProfileRecord
{
    [JsonProperty("MainIndex"), Range(0, ProgressionProfile.MaxLevel)]
    public int MainIndex
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LoopIndex"), Range(0, ProgressionProfile.MaxLevel)]
    public int LoopIndex
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether all main stages are done, so that the current stage comes from the loop list.</summary>
    [JsonProperty("Loop")]
    public bool Loop
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number of completed stages.</summary>
    [JsonProperty("Cycles"), Range(0, ProgressionProfile.MaxLevel)]
    public int Cycles
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The global level up to which wins have been turned into blocks.</summary>
    [JsonProperty("CurrentLevel"), Range(0, ProgressionProfile.MaxLevel)]
    public int CurrentLevel
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The global level at which counting started; 0 until then.</summary>
    [JsonProperty("StartLevelId"), Range(0, ProgressionProfile.MaxLevel)]
    public int StartLevelId
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number of blocks of the current stage that have been won.</summary>
    [JsonProperty("BuildingProgress"), Range(0, ProgressionProfile.MaxLevel)]
    public int BuildingProgress
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the unlock of the first stage has been reported.</summary>
    [JsonProperty("FirstUnlock")]
    public bool FirstUnlock
    {
        get;
        set => Set(ref field, value);
    }
}
