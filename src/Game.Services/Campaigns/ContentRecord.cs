using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>The saved state of one campaign. Timestamps are Unix seconds on the game clock; 0 means not yet.</summary>
/// <param name="id">The campaign's ID. Subclasses must also name this parameter "id" to be deserialized.</param>
public abstract class ContentRecord(string id) : ProfileRecord, IStandaloneRecord
{
    [JsonProperty("TillTimestamp")]
    long _tillTimestamp;

    [JsonProperty("ID", Order = -2)]
    public string ID => id;

    [JsonProperty("ActivatedTimestamp")]
    public long ActivatedTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CompletedTimestamp")]
    public long CompletedTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>When the campaign closes, as last seen in the manifest.</summary>
    public long TillTimestamp
    {
        get => _tillTimestamp;
        set => Set(ref _tillTimestamp, value);
    }

    [JsonProperty("TruncatedTimestamp")]
    public long TruncatedTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Status")]
    public ContentStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    public bool IsActivated => ActivatedTimestamp > 0;
    public bool IsCompleted => CompletedTimestamp > 0;
    public bool IsTruncated => TruncatedTimestamp > 0;

    /// <summary>
    /// Whether the campaign goes on if a clock that was ahead has ended it. This is for what sells goods that last until
    /// its end. It must pay no prize twice.
    /// </summary>
    public virtual bool OutlivesWrongClock => false;

    /// <summary>Whether the campaign has ended, but another clock can let it go on.</summary>
    public bool CanResume => OutlivesWrongClock && IsCompleted;

    public virtual void Activate(ContentStatus status)
    {
        Status = status;
        ActivatedTimestamp = TimeMachine.NowUnixSeconds();
    }

    public virtual void Complete(ContentStatus status)
    {
        Status = status;
        CompletedTimestamp = TimeMachine.NowUnixSeconds();
    }

    /// <summary>Takes a completion back.</summary>
    public void Resume()
    {
        Status = ContentStatus.Initial;
        CompletedTimestamp = 0;
    }

    /// <summary>Marks a completed record as reduced. Override it to drop the feature's own data as well.</summary>
    public virtual void Truncate() => TruncatedTimestamp = TimeMachine.NowUnixSeconds();

    /// <summary>Sets <see cref="TillTimestamp"/> without causing a save.</summary>
    public void MarkTill(long till) => _tillTimestamp = till;
}
