using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.PictureGallery;

[ECSupertype("ExtendedPictureGallery")]
sealed class ExtendedPictureGalleryConfig
    : ExtendedFeatureConfig<ExtendedPictureGalleryProfile, ExtendedPictureGalleryRecord>
{
    [JsonProperty("PictureGalleryConfig")]
    public PictureGalleryConfig? PictureGalleryConfig { get; init; }
    public override FeatureConfig? Feature => PictureGalleryConfig;
}

[JsonPolymorph]
sealed class ExtendedPictureGalleryRecord(string id) : ExtendedFeatureRecord(id)
{
    [JsonProperty("PictureGalleryRecord")]
    public PictureGalleryRecord PictureGalleryRecord { get; init; } = new();
    public override ProfileRecord Data => PictureGalleryRecord;
}

[JsonPolymorph]
sealed class ExtendedPictureGalleryProfile : ECProfile<ExtendedPictureGalleryRecord>;

sealed class PictureGalleryManager : FeatureManager<PictureGalleryModel>
{
    public override string Name => "PictureBox";
    public override int Priority => 120;
}

sealed class PictureGalleryEvent(string type, PictureGalleryModel pictureGallery) : Event(type)
{
    public const string ACTIVATED = "PictureGalleryEvent.ACTIVATED";
    public const string WINDOW_OPENED = "PictureGalleryEvent.WINDOW_OPENED";

    public PictureGalleryModel PictureGallery => pictureGallery;
}

[JsonPolymorph]
sealed class RequirementPictureGalleryActive : RequirementAnyActive<PictureGalleryModel>;

[JsonPolymorph]
sealed class RequirementPictureGalleryMainWasOpened : FeatureRequirement<PictureGalleryModel, bool>
{
    protected override bool Evaluate(IEnumerable<PictureGalleryModel> models) =>
        models.FirstOrDefault(model => model.IsActive)?.Record.MainWindowShow == true;
}

sealed class PictureGalleryTracker(QMX qmx)
{
    public void TrackActivate() => qmx.LogEvent("pg_unlock", new());

    public void TrackGalleryOpen(string? pageId, string source) =>
        qmx.LogEvent("pg_open", new() { { "group_id", pageId }, { "source", source } });

    public void TrackPageUnlock(string pageId) => qmx.LogEvent("pg_group_unlock", new() { { "group_id", pageId } });

    public void TrackPageComplete(string pageId, string payload) =>
        qmx.LogEvent("pg_group_complete", new() { { "group_id", pageId }, { "payload", payload } });
}
