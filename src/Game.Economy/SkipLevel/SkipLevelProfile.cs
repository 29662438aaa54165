using Newtonsoft.Json;

namespace Game.Economy.SkipLevel;

[JsonPolymorph]
public sealed class SkipLevelProfile : ProfileRecord
{
    /// <summary>Whether a skip was paid for and is not completed yet.</summary>
    [JsonProperty("Pending")]
    public bool Pending
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("GlobalLevelID")]
    public int GlobalLevelID
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("GameID")]
    public string GameID
    {
        get;
        private set => Set(ref field, value);
    } = "";

    /// <summary>The highest number of a ticket offer that the player has seen.</summary>
    [JsonProperty("OfferSeenNumber")]
    public int OfferSeenNumber
    {
        get;
        private set => Set(ref field, value);
    }

    public void Begin(int globalLevelID, string gameID)
    {
        Pending = true;
        GlobalLevelID = globalLevelID;
        GameID = gameID;
    }

    public void Clear()
    {
        Pending = false;
        GlobalLevelID = 0;
        GameID = "";
    }

    public void MarkOfferSeen(int number) => OfferSeenNumber = number;
}
