using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.Winstreak;

/// <summary>
/// The saved climb. It holds three points, each a number of checkpoints and the wins above the last of them: the
/// current one, the one last shown, and the highest since then.
/// </summary>
[JsonPolymorph]
sealed class WinstreakRecord : ProfileRecord
{
    [JsonProperty("Started")]
    public bool Started
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CurrentCheckpoint"), Count]
    public int CurrentCheckpoint
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CurrentStreak"), Count]
    public int CurrentStreak
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LastCheckpoint"), Count]
    public int LastCheckpoint
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LastStreak"), Count]
    public int LastStreak
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number of checkpoints whose gifts have been paid.</summary>
    [JsonProperty("CollectedCheckpoints"), Count]
    public int CollectedCheckpoints
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("MaxCheckpoint"), Count]
    public int MaxCheckpoint
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("MaxStreak"), Count]
    public int MaxStreak
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The highest position in this and all earlier events.</summary>
    [JsonProperty("BestResult"), Count]
    public int BestResult
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the welcome window has been opened.</summary>
    [JsonProperty("Introduced")]
    public bool Introduced
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("MainOpened")]
    public bool MainOpened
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

    /// <summary>What the widget last showed: the checkpoint plus the climbed fraction of it.</summary>
    [JsonProperty("ProgressVisual")]
    public float ProgressVisual
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>When the start notification is due, in Unix seconds; 0 if it was never planned.</summary>
    [JsonProperty("StartNotificationTime")]
    public long StartNotificationTime
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Segment")]
    public string? Segment
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class LoadableWinstreakRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("Record")]
    WinstreakRecord? _record;

    public WinstreakRecord Record => _record ??= new();
    public override ProfileRecord Data => Record;

    /// <summary>The best result of a climb that is still saved, or 0.</summary>
    public int BestResult => _record?.BestResult ?? 0;

    public void Clear()
    {
        _record = null;
        SetDirty();
    }

    public override void Truncate()
    {
        base.Truncate();
        Clear();
    }
}

[JsonPolymorph]
sealed class WinstreakProfile : LCProfile<LoadableWinstreakRecord>
{
    /// <summary>The highest position of all finished events.</summary>
    [JsonProperty("BestResult"), Count]
    public int BestResult
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Keeps the best result of a player who stayed away until the campaign had closed.</summary>
    public override void Clean()
    {
        foreach (var closed in Records.Where(record => record.TillTimestamp < TimeMachine.NowUnixSeconds()))
            BestResult = Math.Max(BestResult, closed.BestResult);
        base.Clean();
    }
}
