using Newtonsoft.Json;

namespace Game.Score;

/// <summary>The saved state of one score strategy. Its constructor takes only the id.</summary>
public abstract class ScoreRecord(string id) : ProfileRecord
{
    [JsonProperty("ID")]
    public string ID { get; private set; } = id;
}

/// <summary>The records of all strategies of one feature.</summary>
[JsonPolymorph]
public class ScoreProfile : ProfileRecord
{
    [JsonProperty("Records"), JsonConverter(typeof(JsonConverterPolymorphicDictionary<ScoreRecord>))]
    readonly Dictionary<string, ScoreRecord> _records = [];

    /// <summary>Returns the record with this id, creating one of <paramref name="type"/> if there is none.</summary>
    public ScoreRecord Fetch(string id, Type type)
    {
        if (!_records.TryGetValue(id, out var record))
        {
            record = (ScoreRecord)Activator.CreateInstance(type, id)!;
            _records.Add(id, record);
        }
        return record;
    }
}
