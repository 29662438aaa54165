namespace Game.Services.Attribution;

/// <summary>Forwards marketing events, advert revenue and consent to the outside analytics service.</summary>
/// <param name="sdk"><c>null</c> unless such a service has been added.</param>
[Setup(Grant = [SetupID.Firebase], Dependency = [SetupID.GDPR, SetupID.Profile])]
sealed class FirebaseManager(
    QMX qmx,
    IProfileManager profiles,
    IConsentProvider consent,
    FirebaseSettings settings,
    IAdRevenueSource adverts,
    [Inject(Optional = true)] IAnalyticsSdk? sdk = null
) : IFirebaseManager, ISetupable
{
    public bool Available { get; private set; }

    public async Task<bool> Setup()
    {
        if (sdk == null)
            return false;
        if (!Available)
            Log.Guard(Connect);
        Available = true;
        if (await sdk.CheckDependencies() is { } problem)
        {
            Log.Error($"[Firebase] Could not resolve all Firebase dependencies: {problem}");
            return false;
        }
        PublishInstanceID().Forget();
        return true;
    }

    public void Track(string name, IReadOnlyDictionary<string, object?>? properties = null)
    {
        if (!Available || !settings.EventSupported(name))
            return;
        var supported = properties?.Where(pair => pair.Value is string or double or long) ?? [];
        sdk!.LogEvent(name, [.. supported.Select(pair => (pair.Key, pair.Value!))]);
    }

    void Connect()
    {
        sdk!.SetCollectionEnabled(true);
        sdk.SetUserID(profiles.UserID);
        consent.OnConsentUpdate += UpdateConsentMap;
        adverts.RevenuePaid += OnAdRevenuePaidEvent;
        UpdateConsentMap();
    }

    async Task PublishInstanceID()
    {
        if (await sdk!.GetInstanceID() is { Length: > 0 } id)
            qmx.SetProperty("firebase_id", id);
    }

    void UpdateConsentMap()
    {
        if (
            consent is
            {
                GoogleAllowAdStorage: { } storage,
                GoogleAllowAdUserData: { } userData,
                GoogleAllowAdPersonalization: { } personalization
            }
        )
            sdk!.SetConsent(new(AnalyticsStorage: true, storage, userData, personalization));
    }

    void OnAdRevenuePaidEvent(AdImpression advert) =>
        sdk!.LogEvent(
            "ad_impression",
            [
                ("ad_platform", "AppLovin"),
                ("ad_source", advert.Network),
                ("ad_unit_name", advert.UnitID),
                ("ad_format", advert.Format),
                ("value", advert.Revenue),
                ("currency", AxonTracking.USD),
            ]
        );
}
