using Game.Meta.LiveOps;
using Newtonsoft.Json;

namespace Game.Events.LevelModes;

abstract class DayModeRecord : DatedFeatureRecord
{
    /// <summary>Whether the current day is settled.</summary>
    [JsonProperty("ResultsLocked")]
    public bool ResultsLocked
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the player has been active long enough to have been offered every level.</summary>
    [JsonProperty("Loop")]
    public bool Loop
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>How often the current level was started.</summary>
    [JsonProperty("Attempt"), Count]
    public int Attempt
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>When the next free try is due, in seconds on the local clock; 0 if there is no wait.</summary>
    [JsonProperty("RestartLevelTimestamp")]
    public long RestartLevelTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    public void ResetAttempts()
    {
        Attempt = 0;
        RestartLevelTimestamp = 0;
    }
}
