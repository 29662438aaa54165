using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Game.Progression;

/// <summary>The player's saved progress through the levels. Ids start at 0.</summary>
[JsonPolymorph]
public sealed class ProgressionProfile : ProfileRecord, IProfileParameterProvider
{
    /// <summary>More levels than anybody plays. A larger number in a saved game is damage.</summary>
    public const int MaxLevel = 1_000_000;

    const int MaxHistory = 30;

    [JsonProperty("LoopHistory", Order = 1)]
    readonly List<int> _loopHistory = [];

    /// <summary>The next level while levels are played in order.</summary>
    [JsonProperty("LevelActiveID"), Range(0, MaxLevel)]
    public int LevelActiveID
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Wins in the current round of the loop.</summary>
    [JsonProperty("LevelLoopID"), Range(0, MaxLevel)]
    public int LevelLoopID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("TotalLevels"), Range(0, MaxLevel)]
    public int TotalLevels
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether all levels are won, so that the next is picked from those that can be looped.</summary>
    [JsonProperty("Loop")]
    public bool Loop
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Rounds completed.</summary>
    [JsonProperty("LoopStep"), Range(0, MaxLevel)]
    public int LoopStep
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The total number of levels won.</summary>
    [JsonProperty("LevelGlobalID"), Range(0, MaxLevel)]
    public int LevelGlobalID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LoseStreak"), Range(0, MaxLevel)]
    public int LoseStreak
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the last level was left unfinished.</summary>
    [JsonProperty("DeferredLose")]
    public bool DeferredLose
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("WinStreak"), Range(0, MaxLevel)]
    public int WinStreak
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>In Unix seconds.</summary>
    [JsonProperty("LastWinTimestamp")]
    public long LastWinTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Recently played levels, the newest last.</summary>
    public IReadOnlyList<int> LoopHistory => _loopHistory;

    /// <summary>The level that the loop has picked.</summary>
    public int LevelLoopCurrentID => _loopHistory.Count > 0 ? _loopHistory[^1] : TotalLevels;

    public IEnumerable<(string Name, object? Value)> Parameters => [("level", LevelGlobalID + 1), ("core_loop", Loop)];

    public void SaveHistory(int levelID)
    {
        var tooMany = _loopHistory.Count - MaxHistory + 1;
        if (tooMany > 0)
            _loopHistory.RemoveRange(0, tooMany);
        _loopHistory.Add(levelID);
        SetDirty();
    }
}
