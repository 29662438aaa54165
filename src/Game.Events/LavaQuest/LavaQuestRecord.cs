using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.LavaQuest;

[JsonPolymorph]
sealed class LavaQuestRecord : LiveEventRecord
{
    [JsonProperty("Status"), JsonConverter(typeof(JsonConverterStringEnum))]
    public override LiveEventStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The truth about the round. Its stage moves on with the last win.</summary>
    [JsonProperty("CurrentState")]
    public LavaQuestState CurrentState { get; init; } = new();

    /// <summary>What the main window has shown. Its stage is the one that is played and paid.</summary>
    [JsonProperty("LastViewedState")]
    public LavaQuestState LastViewedState { get; init; } = new();

    /// <summary>The player's avatar, followed by one for each participant.</summary>
    [JsonProperty("BotAvatars")]
    public IReadOnlyList<string> BotAvatars
    {
        get;
        set => Set(ref field, value);
    } = [];

    /// <summary>Whether the rules have opened by themselves.</summary>
    [JsonProperty("InfoWindowShow")]
    public bool InfoWindowShow
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("StartNotificationTime")]
    public long StartNotificationTime
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CooldownEndDate")]
    public long CooldownEndDate
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LastIntroduceTimestamp")]
    public long LastIntroduceTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the start window has been shown since the last cooldown began.</summary>
    [JsonProperty("Introduced")]
    public bool Introduced
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the player has joined the round.</summary>
    [JsonProperty("Started")]
    public bool Started
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether a level of the round has begun and has no result yet.</summary>
    [JsonProperty("MatchStarted")]
    public bool MatchStarted
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LostLastMatch")]
    public bool LostLastMatch
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the stage is won and its prize is still to be stored.</summary>
    [JsonProperty("TargetReached")]
    public bool TargetReached
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the main window has been closed since the round was dealt.</summary>
    [JsonProperty("Seen")]
    public bool Seen
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The score of the last bonus platform that was taken in this round, or -1.</summary>
    [JsonProperty("LastBonusSeen")]
    public int LastBonusSeen
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The rounds started since the last won stage.</summary>
    [JsonProperty("Attempt"), Count]
    public int Attempt
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Part of the saved format only, like <see cref="PlayerScore"/> and <see cref="Segment"/>.</summary>
    [JsonProperty("Data"), JsonConverter(typeof(JsonConverterPolymorphic<LavaQuestData>))]
    public LavaQuestData? Data { get; init; }

    [JsonProperty("PlayerScore"), Count]
    public int PlayerScore { get; init; }

    [JsonProperty("Segment")]
    public string? Segment { get; init; }
}

sealed class LavaQuestState : ProfileRecord
{
    [JsonProperty("ParticipantsNumber"), Count]
    public int ParticipantsNumber
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("PlayerScore"), Count]
    public int PlayerScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number among whom the last pot was shared.</summary>
    [JsonProperty("LastParticipantsNumber"), Count]
    public int LastParticipantsNumber
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Stage"), Count]
    public int Stage
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
class LavaQuestData : ProfileRecord;

[JsonPolymorph]
sealed class LavaQuestProfile : LiveEventProfile<LavaQuestRecord>
{
    [JsonProperty("LavaQuest")]
    public override List<LavaQuestRecord> Records { get; } = [];
}

[LCSupertype("LoadableLavaQuest")]
sealed class LoadableLavaQuestConfig : LoadableFeatureConfig<LoadableLavaQuestProfile, LoadableLavaQuestRecord>
{
    [JsonProperty("LavaQuestConfig")]
    public LavaQuestConfig? LavaQuestConfig { get; init; }

    public override FeatureConfig? Feature => LavaQuestConfig;
}

[JsonPolymorph]
sealed class LoadableLavaQuestRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("LavaQuest")]
    public LavaQuestProfile LavaQuest { get; init; } = new();

    public override ProfileRecord Data => LavaQuest;
}

[JsonPolymorph]
sealed class LoadableLavaQuestProfile : LCProfile<LoadableLavaQuestRecord>;
