using Newtonsoft.Json;

namespace Game.Meta.Building;

[JsonPolymorph]
public sealed class MetaBuildingProfile : ProfileRecord
{
    [JsonProperty("MainIndex")]
    public int MainIndex
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LoopIndex")]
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
    [JsonProperty("Cycles")]
    public int Cycles
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The global level up to which wins have been turned into blocks.</summary>
    [JsonProperty("CurrentLevel")]
    public int CurrentLevel
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The global level at which counting started; 0 until then.</summary>
    [JsonProperty("StartLevelId")]
    public int StartLevelId
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number of blocks of the current stage that have been won.</summary>
    [JsonProperty("BuildingProgress")]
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
