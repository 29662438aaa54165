using Game.Runs;
using Game.Score;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Meta.LiveOps;

/// <summary>
/// The saved state of one run. Timestamps are Unix seconds; 0 means not yet. To save a member under another key or
/// in another form, override it with attributes of its own.
/// </summary>
public abstract class LiveEventRecord : ProfileRecord, IRunRecord
{
    [JsonProperty("Reference")]
    public virtual AssetReference Reference { get; init; } = new(null);

    /// <summary>The run's number among those of its configuration, from 1.</summary>
    [JsonProperty("Number")]
    public virtual int Number
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Retention")]
    public virtual RunRetention Retention { get; init; }

    [JsonProperty("InitiateTimestamp", DefaultValueHandling = DefaultValueHandling.Ignore)]
    public virtual long InitiateTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("ActivateTimestamp")]
    public virtual long ActivateTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CompleteTimestamp")]
    public virtual long CompleteTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("ConcludeTimestamp")]
    public virtual long ConcludeTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("DisplayTimestamp")]
    public virtual long DisplayTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Saved as 0 to 3, without a number for <see cref="LiveEventStatus.Initial"/>.</summary>
    [JsonProperty("Status"), JsonConverter(typeof(StatusNumberConverter))]
    public virtual LiveEventStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("ItemProfile")]
    public virtual ItemProfile ItemProfile { get; init; } = new();

    [JsonProperty("ScoreProfile")]
    public virtual ScoreProfile ScoreProfile { get; init; } = new();

    /// <inheritdoc cref="ContentRecord.OutlivesWrongClock"/>
    public virtual bool OutlivesWrongClock => false;

    /// <summary>The time of the run's first step, or 0 if it never started.</summary>
    public long StartedAt => InitiateTimestamp > 0 ? InitiateTimestamp : ActivateTimestamp;

    public long LatestTimestamp =>
        Math.Max(Math.Max(InitiateTimestamp, ActivateTimestamp), Math.Max(CompleteTimestamp, ConcludeTimestamp));

    /// <summary>Takes the result back.</summary>
    internal void Resume()
    {
        Status = StartedAt > 0 ? LiveEventStatus.Active : LiveEventStatus.Unknown;
        CompleteTimestamp = 0;
        ConcludeTimestamp = 0;
    }
}

/// <summary>Writes a status as 0 to 3 and reads it from that number or from its name.</summary>
public sealed class StatusNumberConverter : JsonConverter<LiveEventStatus>
{
    public override void WriteJson(JsonWriter writer, LiveEventStatus value, JsonSerializer serializer) =>
        writer.WriteValue(Math.Max(0, (int)value - 1));

    public override LiveEventStatus ReadJson(
        JsonReader reader,
        Type type,
        LiveEventStatus existing,
        bool hasExisting,
        JsonSerializer serializer
    ) =>
        reader.Value switch
        {
            0L => LiveEventStatus.Unknown,
            long number and >= 1 and <= 3 => (LiveEventStatus)(number + 1),
            string name when Enum.TryParse(name, out LiveEventStatus status) => status,
            _ => throw new JsonSerializationException($"'{reader.Value}' at '{reader.Path}' is not a status"),
        };
}

/// <summary>The runs of one campaign, as its controller sees them.</summary>
public interface ILiveEventProfile
{
    IReadOnlyList<LiveEventRecord> Runs { get; }

    LiveEventRecord Create(AssetReference reference, RunRetention retention);

    void Erase(LiveEventRecord record);

    /// <summary>Erases the records that no retention flag keeps.</summary>
    void Clean();
}

/// <summary>The saved runs of one campaign, oldest first.</summary>
public abstract class LiveEventProfile<TRecord> : ProfileRecord, ILiveEventProfile
    where TRecord : LiveEventRecord, new()
{
    /// <summary>Override it with the event's own JSON key.</summary>
    public abstract List<TRecord> Records { get; }

    IReadOnlyList<LiveEventRecord> ILiveEventProfile.Runs => Records;

    public TRecord Create(AssetReference reference, RunRetention retention)
    {
        var record = new TRecord
        {
            Reference = reference,
            Number = Records.NextNumber(reference),
            Retention = retention,
        };
        Records.Add(record);
        SetDirty();
        return record;
    }

    /// <summary>Returns the newest matching record of a configuration, or <c>null</c>.</summary>
    public TRecord? Get(AssetReference? reference, Func<TRecord, bool>? predicate = null) =>
        Records.FindNewest(reference, predicate);

    public int Count(AssetReference? reference, Func<TRecord, bool>? predicate = null) =>
        Records.CountOf(reference, predicate);

    public void Erase(TRecord record)
    {
        if (Records.Remove(record))
            SetDirty();
    }

    public void Clean() => Records.FindOutdated().ForEach(Erase);

    LiveEventRecord ILiveEventProfile.Create(AssetReference reference, RunRetention retention) =>
        Create(reference, retention);

    void ILiveEventProfile.Erase(LiveEventRecord record) => Erase((TRecord)record);
}
