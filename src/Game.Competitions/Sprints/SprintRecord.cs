using Game.Competitions.Tournaments;
using Newtonsoft.Json;

namespace Game.Competitions.Sprints;

/// <summary>The saved state of one race. It is dropped when the sprint concludes.</summary>
[JsonPolymorph]
sealed class SprintRecord : TournamentData
{
    [JsonProperty("VisualScore"), JsonConverter(typeof(JsonConverterDictionary<int>))]
    readonly Dictionary<string, int> _visualScore = [];

    [JsonProperty("Finished"), JsonConverter(typeof(JsonConverterDictionary<int>))]
    readonly Dictionary<string, int> _finished = [];

    /// <summary>The rivals' user IDs, in the order of their lanes.</summary>
    [JsonProperty("Opponents")]
    public List<string> Opponents
    {
        get;
        set => Set(ref field, value);
    } = [];

    /// <summary>Whether the welcome window has been opened.</summary>
    [JsonProperty("IsIntroduced")]
    public bool IsIntroduced
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The scores that the screen last showed, by user ID.</summary>
    public IReadOnlyDictionary<string, int> VisualScore => _visualScore;

    /// <summary>The places of those who have finished, by user ID.</summary>
    public IReadOnlyDictionary<string, int> Finished => _finished;

    public void SetVisualScore(string name, int score)
    {
        _visualScore[name] = score;
        SetDirty();
    }

    public void AddFinished(string name, int place)
    {
        _finished[name] = place;
        SetDirty();
    }
}

/// <summary>What is saved across all sprints. Times are Unix seconds; 0 means none.</summary>
[JsonPolymorph]
sealed class SprintsProfile : ProfileRecord
{
    [JsonProperty("NextTournamentCooldown")]
    public long NextTournamentCooldown
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>When the start notification is due. Once that has passed, it is never planned again.</summary>
    [JsonProperty("StartNotificationTime")]
    public long StartNotificationTime
    {
        get;
        set => Set(ref field, value);
    }

    public void Erase() => NextTournamentCooldown = 0;
}
