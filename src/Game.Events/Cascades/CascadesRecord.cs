using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.Cascades;

[JsonPolymorph]
sealed class CascadesRecord : LiveEventRecord
{
    [JsonProperty("Data", NullValueHandling = NullValueHandling.Ignore)]
    public CascadesData? Data
    {
        get;
        set => Set(ref field, value);
    }

    [JsonIgnore]
    public override LiveEventStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("StartTimestamp")]
    public override long ActivateTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonIgnore]
    public override long ConcludeTimestamp { get; set; }

    /// <summary>The points that the progress screen last showed.</summary>
    [JsonProperty("VisualScore"), Count]
    public int VisualScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The points that the widget last showed.</summary>
    [JsonProperty("WidgetScore"), Count]
    public int WidgetScore
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>A run has no result to settle, so a completed one is read back as concluded.</summary>
    [JsonProperty("Status")]
    CascadesStatus SavedStatus
    {
        get =>
            Status switch
            {
                LiveEventStatus.Unknown => CascadesStatus.Unknown,
                < LiveEventStatus.Result => CascadesStatus.Active,
                _ => CascadesStatus.Completed,
            };
        set =>
            Status = value switch
            {
                CascadesStatus.Unknown => LiveEventStatus.Unknown,
                CascadesStatus.Active => LiveEventStatus.Active,
                _ => LiveEventStatus.Fulfill,
            };
    }
}

enum CascadesStatus
{
    Unknown = 0,
    Active = 1,
    Completed = 2,
}

[JsonPolymorph]
sealed class CascadesData : ProfileRecord;

[JsonPolymorph]
sealed class CascadesProfile : LiveEventProfile<CascadesRecord>
{
    [JsonProperty("Cascades")]
    public override List<CascadesRecord> Records { get; } = [];
}

[JsonPolymorph]
sealed class LoadableCascadesRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("Cascades")]
    public CascadesProfile Cascades { get; init; } = new();

    public override ProfileRecord Data => Cascades;
}

[JsonPolymorph]
sealed class LoadableCascadesProfile : LCProfile<LoadableCascadesRecord>;
