namespace Game.Services.Attribution;

/// <summary>
/// The attribution provider's client. Bind an implementation to use one; without it every player is organic.
/// Callbacks may be called on any thread.
/// </summary>
public interface IAttributionSdk
{
    void Start(AttributionOptions options);

    /// <summary>Sets a parameter that is sent with every event.</summary>
    void SetGlobalCallbackParameter(string key, string value);

    void GetAttribution(Action<AttributionInfo?> callback);

    /// <summary>Asks for the provider's id of this device.</summary>
    void GetAdjustID(Action<string?> callback);

    /// <summary>Asks for the platform's advertising id, if it has one.</summary>
    void GetAdvertID(Action<string?> callback);

    /// <summary>Returns the system's app-tracking authorization, or <c>null</c> if the platform has none.</summary>
    int? GetTrackingStatus();

    void TrackEvent(string token, IReadOnlyDictionary<string, string> callbackParameters);

    void TrackAdRevenue(AdRevenue revenue);
}

/// <summary>What one advert earned.</summary>
public sealed record AdRevenue(string Source, string? Network, string? Unit, string? Placement, double Revenue)
{
    public string Currency { get; init; } = "USD";
    public required IReadOnlyDictionary<string, string> CallbackParameters { get; init; }
    public required IReadOnlyDictionary<string, string> PartnerParameters { get; init; }
}

/// <param name="IsSandbox">Selects the sandbox environment with verbose logging, else production.</param>
public sealed record AttributionOptions(string AppToken, bool IsSandbox)
{
    public bool SendInBackground { get; init; } = true;
    public bool OpenDeferredDeeplinks { get; init; } = true;
    public bool LinkMe { get; init; }

    /// <summary>The provider's regions, in the order in which their domains are tried.</summary>
    public IReadOnlyList<string> UrlStrategy { get; init; } = ["india", "default"];
    public bool UseSubdomains { get; init; } = true;
    public bool DataResidency { get; init; }

    public required Action<AttributionInfo?> AttributionChanged { get; init; }
    public required Action<AttributionReply> SessionTracked { get; init; }
    public Action<AttributionReply>? EventTracked { get; init; }
    public Action<string?>? DeferredDeeplink { get; init; }
}

/// <summary>The advert that led to the installation.</summary>
public sealed record AttributionInfo(string? Network, string? Campaign)
{
    public string? AdGroup { get; init; }
    public string? Creative { get; init; }
    public string? ClickLabel { get; init; }
    public string? TrackerName { get; init; }
    public string? TrackerToken { get; init; }
    public string? CostType { get; init; }
    public double? CostAmount { get; init; }
    public string? CostCurrency { get; init; }
}

/// <summary>The provider's answer to a tracked session or event.</summary>
public sealed record AttributionReply(
    bool IsSuccess,
    string? AdjustID = null,
    string? Message = null,
    string? Timestamp = null
)
{
    public string? EventToken { get; init; }
    public string? CallbackID { get; init; }
    public bool WillRetry { get; init; }
}
