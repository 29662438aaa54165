using System.Globalization;
using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Leaves breadcrumbs and tags, so that a crash report says what the adverts did last.</summary>
static class AdvertDiagnostics
{
    const string CATEGORY = "advert";

    public static void TrackLoad(
        string operation,
        AdvertType type,
        AdUnit unit,
        AdvertStatus? status = null,
        AdvertResult? result = null
    ) => Track(operation, new(type, unit.ID, unit.Name), null, null, status, result, null);

    public static void TrackPlacement(
        string operation,
        string segment,
        string placement,
        AdvertType type,
        AdUnit unit,
        float? revenue
    ) => Track(operation, new(type, unit.ID, unit.Name), placement, segment, null, null, revenue);

    public static void TrackCallback(string operation, AdvertData data) =>
        TrackCallback(operation, null, data.Placement, data);

    public static void TrackCallback(string operation, string? segment, string? placement, AdvertData data) =>
        Track(operation, data, placement, segment, data.Status, data.Result, data.Revenue);

    static void Track(
        string operation,
        AdvertData advert,
        string? placement,
        string? segment,
        AdvertStatus? status,
        AdvertResult? result,
        double? revenue
    )
    {
        (string Key, string Tag, string? Value)[] fields =
        [
            ("operation", "Operation", operation),
            ("type", "Type", advert.Type.ToString()),
            ("unit_id", "UnitID", advert.UnitID),
            ("unit_name", "UnitName", advert.UnitName),
            ("placement", "Placement", placement),
            ("sdk_placement", "SdkPlacement", advert.Placement),
            ("network", "Network", advert.Network),
            ("creative", "Creative", advert.Creative),
            ("review_creative_id", "ReviewCreativeId", advert.ReviewCreativeId),
            ("segment", "Segment", segment),
            ("status", "Status", status?.ToString()),
            ("result", "Result", result?.ToString()),
        ];
        var data = fields.Where(f => !string.IsNullOrEmpty(f.Value)).ToDictionary(f => f.Key, f => f.Value!);
        if (revenue is { } amount)
            data["revenue"] = amount.ToString("F6", CultureInfo.InvariantCulture);
        DiagnosticsAPI.SetTags(fields.ToDictionary(f => $"Advert.Last.{f.Tag}", f => f.Value ?? ""));
        DiagnosticsAPI.AddBreadcrumb($"Advert {operation}", CATEGORY, "info", data);
    }
}

/// <summary>Tags crash reports with whether a full-screen advert is showing, and which was shown last.</summary>
sealed class DiagnosticAdvert(IDiagnostics diagnostics)
{
    const string LastShowAgo = "ad.last_show_ago";

    long? _showTime;
    AdvertType _lastType;
    string? _lastPlacement;

    [EventHandler(AdvertEvent.DISPLAY_SUCCESS)]
    void OnDisplay(AdvertEvent e)
    {
        _showTime = TimeMachine.NowUnixSeconds();
        _lastType = e.AdvertType;
        _lastPlacement = e.AdvertPlacement;
        SetTags();
    }

    [EventHandler(AdvertEvent.DISPLAYED)]
    void OnDisplayed()
    {
        if (TimeMachine.NowUnixSeconds() - _showTime is { } seconds)
            diagnostics.SetTag(LastShowAgo, seconds.ToString(CultureInfo.InvariantCulture));
        else
            diagnostics.RemoveTags([LastShowAgo]);
        _showTime = null;
        SetTags();
    }

    void SetTags()
    {
        diagnostics.SetTag("ad.showing", _showTime.HasValue.ToString());
        diagnostics.SetTag("ad.last_type", _lastType.ToString());
        diagnostics.SetTag("ad.last_network", _lastPlacement ?? "");
    }
}
