using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.CoinStreak;

sealed class CoinStreakRecord : DatedFeatureRecord
{
    /// <summary>Part of the saved form of day-based features. The coin streak never sets it.</summary>
    [JsonProperty("ResultsLocked")]
    public bool ResultsLocked
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The wins in a row. It is 0 while a level is being played.</summary>
    [JsonProperty("WinStreak"), Count]
    public int WinStreak
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Multiplier")]
    public float Multiplier
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The factor that the win screen last showed.</summary>
    [JsonProperty("SeenMultiplier")]
    public float SeenMultiplier
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The streak that the widget last showed.</summary>
    [JsonProperty("SeenWinStreak"), Count]
    public int SeenWinStreak
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether a lost streak has not been shown yet.</summary>
    [JsonProperty("StreakLostPending")]
    public bool StreakLostPending
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class ExtendedCoinStreakRecord(string id) : ExtendedFeatureRecord(id)
{
    [JsonProperty("CoinStreakRecord")]
    public CoinStreakRecord CoinStreakRecord { get; init; } = new();

    public override ProfileRecord Data => CoinStreakRecord;
}

[JsonPolymorph]
sealed class ExtendedCoinStreakProfile : ECProfile<ExtendedCoinStreakRecord>;
