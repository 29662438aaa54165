using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Reports the steps of adverts to the game's analytics.</summary>
public sealed class AdvertTracker(QMX qmx)
{
    internal const string RevenueEvent = "advert_placement_revenue_paid";

    [Inject]
    readonly IAxonTracker _axon = null!;

    readonly HashSet<string> _offers = [];

    public void SetSegment(string? segment) => qmx.SetParameter("global_ad_segment", segment);

    public void Track(string name) => qmx.LogEvent(name);

    /// <summary>Reports a step of a load.</summary>
    public void Track(string name, AdvertData data)
    {
        var fields = new Properties
        {
            { "ad_type", NameOf(data.Type) },
            { "ad_unit_id", data.UnitID },
            { "ad_unit", data.UnitName },
            { "ad_placement", data.Placement },
        };
        qmx.LogEvent(name, AddOutcome(fields, data));
    }

    /// <summary>Reports a step of a placement's advert.</summary>
    public void Track(
        string name,
        AdvertType type,
        string segment,
        string placement,
        string? unitID,
        string? unitName,
        AdvertData data
    )
    {
        var fields = AddOutcome(Describe(type, segment, placement, unitID, unitName), data);
        if (data.Watchtime != 0)
            fields.Add("watchtime", data.Watchtime);
        if (name == RevenueEvent)
        {
            fields.Add("device_name", AnalyticsDeviceInfo.DeviceName);
            fields.Add("device_model", AnalyticsDeviceInfo.DeviceModel);
        }
        qmx.LogEvent(name, fields);
    }

    /// <summary>Reports that a placement was offered.</summary>
    public void Track(
        string name,
        AdvertType type,
        string segment,
        string placement,
        string? unitID,
        string? unitName,
        AdvertStatus status
    ) => qmx.LogEvent(name, Describe(type, segment, placement, unitID, unitName).Merge("ad_status", status));

    /// <summary>Reports a ready rewarded placement to the advert network, once until it is taken or not ready.</summary>
    public void OfferShown(AdvertType placementType, string placement, string segment, AdvertStatus status)
    {
        if (placementType != AdvertType.Rewarded || status != AdvertStatus.Ready)
            _offers.Remove(placement);
        else if (_offers.Add(placement))
            _axon.RewardedOfferShown(placement, segment, "ready");
    }

    public void OfferTaken(string placement) => _offers.Remove(placement);

    static string NameOf(AdvertType type) => type.ToString().ToLowerInvariant();

    static Properties Describe(AdvertType type, string segment, string placement, string? unitID, string? unitName) =>
        new()
        {
            { "ad_type", NameOf(type) },
            { "ad_segment", segment },
            { "ad_placement", placement },
            { "ad_unit_id", unitID },
            { "ad_unit", unitName },
        };

    static Properties AddOutcome(Properties fields, AdvertData data) =>
        fields
            .Merge("ad_network", data.Network)
            .Merge("ad_creative", data.Creative)
            .Merge("ad_review_creative_id", data.ReviewCreativeId)
            .Merge("ad_status", data.Status)
            .Merge("ad_result", data.Result);
}
