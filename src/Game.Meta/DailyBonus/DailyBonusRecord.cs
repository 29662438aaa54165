using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Meta.DailyBonus;

[JsonPolymorph]
public sealed class DailyBonusRecord : DayFeatureRecord
{
    [JsonProperty("LastProcessedDay")]
    public int LastProcessedDay
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Streak")]
    public DailyBonusStreakRecord Streak { get; init; } = new();

    [JsonProperty("Total")]
    public DailyBonusProgressRecord Total { get; init; } = new();
}

/// <summary>The saved state of one track.</summary>
[JsonPolymorph]
public class DailyBonusProgressRecord : ProfileRecord
{
    [JsonProperty("Claimed")]
    readonly HashSet<int> _claimed = [];

    /// <summary>The number of days that are unlocked.</summary>
    [JsonProperty("Progress"), Count]
    public int Progress
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The progress that the player has last seen.</summary>
    [JsonProperty("ProgressVisual"), Count]
    public int ProgressVisual
    {
        get;
        set => Set(ref field, value);
    }

    public bool HasUnseenProgress => ProgressVisual != Progress;

    public bool IsClaimed(int day) => _claimed.Contains(day);

    /// <returns><c>false</c> if the day was already claimed.</returns>
    public bool Claim(int day)
    {
        if (!_claimed.Add(day))
            return false;
        SetDirty();
        return true;
    }

    public void ClearClaims()
    {
        if (_claimed.Count == 0)
            return;
        _claimed.Clear();
        SetDirty();
    }

    public void UpdateVisualProgress() => ProgressVisual = Progress;

    public void ResetVisualProgress() => ProgressVisual = 0;
}

[JsonPolymorph]
public sealed class DailyBonusStreakRecord : DailyBonusProgressRecord
{
    [JsonProperty("CycleNumber"), Count]
    public int CycleNumber
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The local time at which the cycle's last reward was claimed, or 0.</summary>
    [JsonProperty("CompletedTimestamp")]
    public long CompletedTimestamp
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class ExtendedDailyBonusRecord(string id) : ExtendedFeatureRecord(id)
{
    [JsonProperty("DailyBonusRecord")]
    public DailyBonusRecord DailyBonusRecord { get; init; } = new();

    public override ProfileRecord Data => DailyBonusRecord;
}

[JsonPolymorph]
sealed class ExtendedDailyBonusProfile : ECProfile<ExtendedDailyBonusRecord>;
