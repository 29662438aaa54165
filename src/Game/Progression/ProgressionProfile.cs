using Newtonsoft.Json;

namespace Game.Progression;

/// <summary>The player's saved progress through the levels. Ids start at 0.</summary>
[JsonPolymorph]
public sealed class ProgressionProfile : ProfileRecord, IProfileParameterProvider
{
    const int MaxHistory = 30;

    [JsonProperty("LevelActiveID")]
    int _levelActiveID;

    [JsonProperty("LevelLoopID")]
    int _levelLoopID;

    [JsonProperty("TotalLevels")]
    int _totalLevels;

    [JsonProperty("Loop")]
    bool _loop;

    [JsonProperty("LoopStep")]
    int _loopStep;

    [JsonProperty("LevelGlobalID")]
    int _levelGlobalID;

    [JsonProperty("LoseStreak")]
    int _loseStreak;

    [JsonProperty("DeferredLose")]
    bool _deferredLose;

    [JsonProperty("WinStreak")]
    int _winStreak;

    [JsonProperty("LastWinTimestamp")]
    long _lastWinTimestamp;

    [JsonProperty("LoopHistory")]
    readonly List<int> _loopHistory = [];

    /// <summary>The next level while levels are played in order.</summary>
    public int LevelActiveID
    {
        get => _levelActiveID;
        set => Set(ref _levelActiveID, value);
    }

    /// <summary>Wins in the current round of the loop.</summary>
    public int LevelLoopID
    {
        get => _levelLoopID;
        set => Set(ref _levelLoopID, value);
    }

    public int TotalLevels
    {
        get => _totalLevels;
        set => Set(ref _totalLevels, value);
    }

    /// <summary>Whether all levels are won, so that the next is picked from those that can be looped.</summary>
    public bool Loop
    {
        get => _loop;
        set => Set(ref _loop, value);
    }

    /// <summary>Rounds completed.</summary>
    public int LoopStep
    {
        get => _loopStep;
        set => Set(ref _loopStep, value);
    }

    /// <summary>The total number of levels won.</summary>
    public int LevelGlobalID
    {
        get => _levelGlobalID;
        set => Set(ref _levelGlobalID, value);
    }

    public int LoseStreak
    {
        get => _loseStreak;
        set => Set(ref _loseStreak, value);
    }

    /// <summary>Whether the last level was left unfinished.</summary>
    public bool DeferredLose
    {
        get => _deferredLose;
        set => Set(ref _deferredLose, value);
    }

    public int WinStreak
    {
        get => _winStreak;
        set => Set(ref _winStreak, value);
    }

    /// <summary>In Unix seconds.</summary>
    public long LastWinTimestamp
    {
        get => _lastWinTimestamp;
        set => Set(ref _lastWinTimestamp, value);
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
