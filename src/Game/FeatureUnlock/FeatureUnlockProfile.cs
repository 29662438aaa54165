using Newtonsoft.Json;

namespace Game.FeatureUnlock;

[JsonPolymorph]
public sealed record FeatureUnlockRecord([property: JsonProperty("ID")] string ID);

/// <summary>Stores which features are unlocked.</summary>
[JsonPolymorph]
public sealed class FeatureUnlockProfile : ProfileRecord
{
    [JsonProperty("Records")]
    readonly List<FeatureUnlockRecord> _records = [];

    public IReadOnlyList<FeatureUnlockRecord> Records => _records;

    public bool IsUnlocked(string id) => _records.Exists(record => record.ID == id);

    public void Unlock(string id)
    {
        _records.Add(new(id));
        SetDirty();
    }

    public void Clear()
    {
        _records.Clear();
        SetDirty();
    }
}
