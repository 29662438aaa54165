using Game.Meta.LiveOps;
using Game.Runs;
using Game.Score;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.Flasks;

enum FlasksShelfSegmentState
{
    /// <summary>The segment is empty.</summary>
    Default,

    /// <summary>It holds a flask that has not been checked.</summary>
    Unknown,
    Correct,
    Incorrect,
}

[JsonPolymorph]
sealed class FlasksRecord : LiveEventRecord
{
    public override bool OutlivesWrongClock => true;

    [JsonProperty("_reference")]
    public override AssetReference Reference { get; init; } = new(null);

    [JsonProperty("_number")]
    public override int Number
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_retention")]
    public override RunRetention Retention { get; init; }

    [JsonProperty("_status"), JsonConverter(typeof(StatusNumberConverter))]
    public override LiveEventStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_activateTimestamp")]
    public override long ActivateTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_completeTimestamp")]
    public override long CompleteTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_concludeTimestamp")]
    public override long ConcludeTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_displayTimestamp")]
    public override long DisplayTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_currentStage")]
    public FlasksStageRecord? CurrentStage
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_itemProfile")]
    public override ItemProfile ItemProfile { get; init; } = new();

    [JsonProperty("_scoreProfile")]
    public override ScoreProfile ScoreProfile { get; init; } = new();

    [JsonProperty("_seed")]
    public int Seed
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether a new loop has begun whose first stage does not exist yet.</summary>
    [JsonProperty("_restarted")]
    public bool Restarted
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether there is nothing new to look at, so that no badge is shown.</summary>
    [JsonProperty("_seen")]
    public bool Seen
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_loopIndex"), Count]
    public int LoopIndex
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class FlasksStageRecord : ProfileRecord
{
    [JsonProperty("_index"), Count]
    public int Index
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The pool, in the order of the configured kinds.</summary>
    [JsonProperty("_entries")]
    public FlasksEntryRecord[] Entries
    {
        get;
        set => Set(ref field, value);
    } = [];

    /// <summary>The shelf in play, followed by the checked ones from newest to oldest.</summary>
    [JsonProperty("_shelves")]
    public FlasksShelfRecord[] Shelves
    {
        get;
        set => Set(ref field, value);
    } = [];

    public bool IsComplete => Shelves.All(shelf => shelf.IsComplete);

    /// <summary>Whether every flask on a shelf belongs to the pool.</summary>
    public bool IsValid => Shelves.All(shelf => shelf.Entries.All(entry => entry.EntryIndex < Entries.Length));
}

[JsonPolymorph]
sealed class FlasksShelfRecord : ProfileRecord
{
    [JsonProperty("_entries")]
    public FlasksShelfEntryRecord[] Entries { get; init; } = [];

    /// <summary>Whether the shelf has been checked.</summary>
    [JsonProperty("_isComplete")]
    public bool IsComplete
    {
        get;
        set => Set(ref field, value);
    }

    public bool IsFull => Entries.All(entry => entry.State != FlasksShelfSegmentState.Default);
    public bool IsCorrect => Entries.All(entry => entry.IsCorrect);
}

/// <summary>One segment of a shelf.</summary>
[JsonPolymorph]
sealed class FlasksShelfEntryRecord : ProfileRecord
{
    [JsonProperty("_targetId")]
    public byte TargetId { get; init; }

    /// <summary>The kind that was last placed here. It stays after the flask has left.</summary>
    [JsonProperty("_id")]
    public byte Id
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("_state")]
    public FlasksShelfSegmentState State
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The placed flask's index in the pool.</summary>
    [JsonProperty("_entryIndex"), Count]
    public int EntryIndex
    {
        get;
        set => Set(ref field, value);
    }

    public bool IsCorrect => Id == TargetId;
}

/// <summary>One flask of the pool.</summary>
[JsonPolymorph]
sealed class FlasksEntryRecord : ProfileRecord
{
    [JsonProperty("_id")]
    public byte Id { get; init; }

    /// <summary>Whether it stands on the shelf.</summary>
    [JsonProperty("_isUsed")]
    public bool IsUsed
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class FlasksProfile : LiveEventProfile<FlasksRecord>
{
    [JsonProperty("_flasks")]
    public override List<FlasksRecord> Records { get; } = [];
}

[LCSupertype("LoadableFlasks")]
sealed class LoadableFlasksConfig : LoadableFeatureConfig<LoadableFlasksProfile, LoadableFlasksRecord>
{
    [JsonProperty("_flasksConfig")]
    public FlasksConfig? FlasksConfig { get; init; }

    public override FeatureConfig? Feature => FlasksConfig;
}

[JsonPolymorph]
sealed class LoadableFlasksRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("_flasks")]
    public FlasksProfile Flasks { get; init; } = new();

    public override ProfileRecord Data => Flasks;
}

[JsonPolymorph]
sealed class LoadableFlasksProfile : LCProfile<LoadableFlasksRecord>
{
    [JsonProperty("_records")]
    public override List<LoadableFlasksRecord> Records { get; } = [];

    /// <summary>Reads the key under which earlier versions saved the list.</summary>
    [JsonProperty("Records")]
    List<LoadableFlasksRecord> FormerRecords
    {
        set => Records.AddRange(value);
    }
}
