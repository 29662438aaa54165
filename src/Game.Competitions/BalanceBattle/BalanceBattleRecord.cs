using Game.Competitions.Leaderboards;
using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Competitions.BalanceBattle;

[JsonPolymorph]
sealed class BalanceBattleRecord : LiveEventRecord
{
    [JsonProperty("Data"), JsonConverter(typeof(JsonConverterPolymorphic<BalanceBattleData>))]
    public BalanceBattleData? Data
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Part of the saved format only. The score is kept in <see cref="LeaderboardRecord"/>.</summary>
    [JsonProperty("PlayerScore"), Count]
    public int PlayerScore
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LeaderboardRecord")]
    public LeaderboardRecord? LeaderboardRecord
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the rules have opened by themselves in this battle.</summary>
    [JsonProperty("InfoWindowShow")]
    public bool InfoWindowShow
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
class BalanceBattleData : ProfileRecord;

[JsonPolymorph]
sealed class BalanceBattleProfile : LiveEventProfile<BalanceBattleRecord>
{
    [JsonProperty("BalanceBattle")]
    public override List<BalanceBattleRecord> Records { get; } = [];
}

[LCSupertype("LoadableBalanceBattle")]
sealed class LoadableBalanceBattleConfig
    : LoadableFeatureConfig<LoadableBalanceBattleProfile, LoadableBalanceBattleRecord>
{
    [JsonProperty("BalanceBattleConfig")]
    public BalanceBattleConfig? BalanceBattleConfig { get; init; }

    public override FeatureConfig? Feature => BalanceBattleConfig;
}

[JsonPolymorph]
sealed class LoadableBalanceBattleRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("BalanceBattle")]
    public BalanceBattleProfile BalanceBattle { get; init; } = new();

    public override ProfileRecord Data => BalanceBattle;
}

[JsonPolymorph]
sealed class LoadableBalanceBattleProfile : LCProfile<LoadableBalanceBattleRecord>;
