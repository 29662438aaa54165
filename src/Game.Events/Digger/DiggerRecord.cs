using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.Digger;

[JsonPolymorph]
sealed class DiggerRecord : LiveEventRecord
{
    public override bool OutlivesWrongClock => true;

    [JsonProperty("Data"), JsonConverter(typeof(JsonConverterPolymorphic<DiggerData>))]
    public DiggerData? Data
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Part of the saved format only. The digs are an item.</summary>
    [JsonProperty("PlayerScore"), Count]
    public int PlayerScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the rules have opened by themselves in this run.</summary>
    [JsonProperty("InfoWindowShow")]
    public bool InfoWindowShow
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>0 for the main stages; each later loop goes through the loop stages.</summary>
    [JsonProperty("LoopIndex"), Count]
    public int LoopIndex { get; private set; }

    [JsonProperty("StageIndex"), Count]
    public int StageIndex { get; private set; }

    [JsonProperty("Multiplier"), Count]
    public int Multiplier
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The bonuses found towards the next step of the multiplier.</summary>
    [JsonProperty("BonusesCount"), Count]
    public int BonusesCount
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("UnlockedCells"), JsonConverter(typeof(JsonConverterHashSet<Position2Int>))]
    public HashSet<Position2Int> UnlockedCells { get; private set; } = [];

    [JsonProperty("FieldObjects"), JsonConverter(typeof(JsonConverterMappedList<DiggerFieldObjectData>))]
    public Dictionary<string, DiggerFieldObjectData> FieldObjects { get; private set; } = [];

    /// <summary>Whether the field is that of the first main stage, because the stage's own could not be laid out.</summary>
    [JsonProperty("GenerationFailed")]
    public bool GenerationFailed
    {
        get;
        set => Set(ref field, value);
    }

    public IEnumerable<DiggerFieldObjectData> Gems =>
        FieldObjects.Values.Where(data => data.ObjectType == DiggerFieldObjectType.Gem);

    public void StartLoop(int loop)
    {
        LoopIndex = loop;
        StartStage(0);
    }

    public void StartStage(int stage)
    {
        StageIndex = stage;
        Multiplier = 1;
        BonusesCount = 0;
        UnlockedCells = [];
        SetFieldData([]);
    }

    public void UnlockCell(Position2Int position)
    {
        UnlockedCells.Add(position);
        SetDirty();
    }

    public void UnlockObject(string key)
    {
        if (!FieldObjects.TryGetValue(key, out var data))
            return;
        FieldObjects[key] = data with { IsUnlocked = true };
        SetDirty();
    }

    public DiggerFieldObjectData GetObjectData(string key) => FieldObjects[key];

    public void SetFieldData(Dictionary<string, DiggerFieldObjectData> objects)
    {
        FieldObjects = objects;
        SetDirty();
    }
}

enum DiggerFieldObjectType
{
    Empty,
    Bonus,
    Gem,
}

/// <summary>A gem or bonus in the ground.</summary>
/// <param name="ObjectId">The ID of its kind.</param>
/// <param name="Position">Its top left cell.</param>
sealed record DiggerFieldObjectData(
    string Key,
    string? ObjectId,
    Position2Int Position,
    Position2Int Size,
    [property: JsonConverter(typeof(JsonConverterIntEnum))] DiggerFieldObjectType ObjectType,
    bool IsUnlocked = false
) : IMappedListEntry
{
    public IEnumerable<Position2Int> Cells() => Size.Cells().Select(cell => Position + cell);
}

[JsonPolymorph]
class DiggerData : ProfileRecord;

[JsonPolymorph]
sealed class DiggerProfile : LiveEventProfile<DiggerRecord>
{
    [JsonProperty("Digger")]
    public override List<DiggerRecord> Records { get; } = [];
}

[LCSupertype("LoadableDigger")]
sealed class LoadableDiggerConfig : LoadableFeatureConfig<LoadableDiggerProfile, LoadableDiggerRecord>
{
    [JsonProperty("DiggerConfig")]
    public DiggerConfig? DiggerConfig { get; init; }

    public override FeatureConfig? Feature => DiggerConfig;
}

[JsonPolymorph]
sealed class LoadableDiggerRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("Digger")]
    public DiggerProfile Digger { get; init; } = new();

    public override ProfileRecord Data => Digger;
}

[JsonPolymorph]
sealed class LoadableDiggerProfile : LCProfile<LoadableDiggerRecord>;
