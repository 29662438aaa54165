using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Competitions.Battlepass;

/// <summary>One season. Its points and tiers are items in its own item profile.</summary>
[JsonPolymorph]
public sealed class BattlepassRecord : LiveEventRecord
{
    public override bool OutlivesWrongClock => true;

    [JsonProperty("Claimed")]
    readonly HashSet<string> _claimed = [];

    [JsonProperty("SegmentGUID")]
    public string? SegmentGUID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Data"), JsonConverter(typeof(JsonConverterPolymorphic<BattlepassData>))]
    public BattlepassData? Data
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The level that was last reported.</summary>
    [JsonProperty("Level"), Count]
    public int Level
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number of rewards that have been taken from the chest.</summary>
    [JsonProperty("ChestClaimedCounter"), Count]
    public int ChestClaimedCounter
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The amount that the chest last showed.</summary>
    [JsonProperty("ChestVisualScore")]
    public int ChestVisualScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number of rewards that the chest last showed.</summary>
    [JsonProperty("ChestVisualCounter"), Count]
    public int ChestVisualCounter
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The IDs of the claimed cells.</summary>
    public IReadOnlySet<string> Claimed => _claimed;

    public void AddClaimed(string id)
    {
        _claimed.Add(id);
        SetDirty();
    }
}

/// <summary>What one kind of pass saves about a season.</summary>
[JsonPolymorph]
public class BattlepassData : ProfileRecord;

[JsonPolymorph]
public sealed class BattlepassGlobalData : BattlepassData
{
    /// <summary>The number of the level after the one at which the screen last opened, or -1.</summary>
    [JsonProperty("LevelAutoShow")]
    public int LevelAutoShow
    {
        get;
        set => Set(ref field, value);
    } = -1;

    /// <summary>The score that the main screen last showed.</summary>
    [JsonProperty("VisualScore"), Count]
    public int VisualScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The score that the widget last showed.</summary>
    [JsonProperty("WidgetVisualScore"), Count]
    public int WidgetVisualScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the unlocking of the premium line has been shown.</summary>
    [JsonProperty("PaidVisual")]
    public bool PaidVisual
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>When the start notification is due. Once that has passed, it is not planned again.</summary>
    [JsonProperty("StartNotificationTime")]
    public long StartNotificationTime
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class BattlepassProfile : LiveEventProfile<BattlepassRecord>
{
    [JsonProperty("Battlepass")]
    public override List<BattlepassRecord> Records { get; } = [];
}

[LCSupertype("LoadableBattlepass")]
sealed class LoadableBattlepassConfig : LoadableFeatureConfig<LoadableBattlepassProfile, LoadableBattlepassRecord>
{
    [JsonProperty("BattlepassConfig"), JsonConverter(typeof(JsonConverterPolymorphic<BattlepassConfig>))]
    public BattlepassConfig? BattlepassConfig { get; init; }

    public override FeatureConfig? Feature => BattlepassConfig;
}

[JsonPolymorph]
sealed class LoadableBattlepassRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("Battlepass")]
    public BattlepassProfile Battlepass { get; init; } = new();

    public override ProfileRecord Data => Battlepass;
}

[JsonPolymorph]
sealed class LoadableBattlepassProfile : LCProfile<LoadableBattlepassRecord>;
