namespace Game.Services.BuiltIn;

/// <summary>What the built-in manifest service remembers between requests.</summary>
sealed class CampaignsSeen
{
    public const string FILENAME = "CampaignsSeen.json";

    const long Retention = 60L * TimeMachine.DAY_IN_S;

    string? _savedText;

    public Dictionary<string, PlayerRuns> Players { get; } = [];
    public Dictionary<string, FolderVersion> Folders { get; } = [];

    public static CampaignsSeen Load()
    {
        var text = Persistence.Load(FILENAME);
        try
        {
            var seen = text == null ? new() : Json.Deserialize<CampaignsSeen>(text);
            if (seen == null || seen.Players.ContainsValue(null!) || seen.Folders.ContainsValue(null!))
                throw new InvalidDataException("An entry is empty");
            seen._savedText = text;
            return seen;
        }
        catch (Exception ex)
        {
            Log.Warning(
                $"[Calendar] {FILENAME} is damaged and kept as {Persistence.KeepAside(FILENAME)}: {ex.Reason()}"
            );
            return new();
        }
    }

    public PlayerRuns Of(string userID)
    {
        Players.TryAdd(userID, new());
        return Players[userID];
    }

    /// <summary>
    /// Returns a folder's version. The first is taken from its hash; later ones increase, because clients replace
    /// running content only with a higher version.
    /// </summary>
    public int GetVersion(string folder, string hash)
    {
        if (!Folders.TryGetValue(folder, out var known) || known.Hash != hash)
        {
            var fromHash = Convert.ToInt32(hash[..6], 16);
            Folders[folder] = known = new(hash, known == null ? fromHash : known.Version + 1 + fromHash % 1000);
        }
        return known.Version;
    }

    /// <summary>Writes the file if anything has changed.</summary>
    public void Save()
    {
        var text = Json.Serialize(this);
        if (text != _savedText && Persistence.Save(FILENAME, text))
            _savedText = text;
    }

    public sealed record FolderVersion(string Hash, int Version);

    public sealed class PlayerRuns
    {
        /// <summary>When each served run closes, in Unix seconds.</summary>
        public Dictionary<string, long> Served { get; } = [];
        public HashSet<string> Acknowledged { get; } = [];

        /// <summary>Forgets runs that closed long ago.</summary>
        public void Prune(long now)
        {
            foreach (var (id, _) in Served.Where(run => run.Value < now - Retention).ToList())
            {
                Served.Remove(id);
                Acknowledged.Remove(id);
            }
        }
    }
}
