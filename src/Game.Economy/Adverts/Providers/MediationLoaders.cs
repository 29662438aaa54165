using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Starts the mediation service, and offers its consent flow as an <see cref="IConsentProvider"/>.</summary>
[Setup(Grant = [SetupID.Advert], Dependency = [SetupID.Audio, SetupID.Profile, SetupID.Consent])]
class ApplovinLoader(IMediationSdk sdk, MediationSettings settings) : ISetupable, IConsentProvider
{
    [Inject]
    readonly IProfileManager _profiles = null!;

    [Inject]
    readonly ISettings _deviceSettings = null!;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    Task<bool>? _initialization;

    public event Action? OnConsentUpdate;

    public bool AppTracking => false;
    public bool? GoogleAllowAdStorage { get; private set; }
    public bool? GoogleAllowAdUserData { get; private set; }
    public bool? GoogleAllowAdPersonalization { get; private set; }

    public Task<bool> Setup() => WaitForInitialization();

    public Task<bool> PrepareConsentFlow() => WaitForInitialization();

    /// <summary>Starts the service on the first call, and completes when it has started.</summary>
    public Task<bool> WaitForInitialization() =>
        _initialization ??= sdk.IsInitialized ? Task.FromResult(true) : Start();

    public bool IsConsentRequired() => sdk.IsGdprRegion;

    public bool HasUserConsent() => sdk.HasUserConsent || Device.Mobile;

    public void SetUserConsent() => sdk.HasUserConsent = true;

    public void UnsetUserConsent() => sdk.HasUserConsent = false;

    public Task<bool> ShowConsent(TaskCompletionSource<bool> completion)
    {
        if (!sdk.IsInitialized)
        {
            Log.Warning("[MaxSDK] Consent Flow: skipped because SDK is not initialized.");
            completion.TrySetResult(false);
            return completion.Task;
        }
        try
        {
            sdk.ShowConsentFlow(error => _loop.Context.Send(_ => EndConsentFlow(error, completion), null));
        }
        catch (Exception ex)
        {
            Log.Error("[MaxSDK] Consent Flow: exception during ShowCmpForExistingUser.", ex);
            completion.TrySetResult(false);
        }
        return completion.Task;
    }

    /// <summary>Called just before the mediation service is started.</summary>
    protected virtual void OnStarting() { }

    async Task<bool> Start()
    {
        Log.Info("[MaxSDK] SDK Initialize");
        OnStarting();
        var started = new TaskCompletionSource();
        sdk.Initialized += () => _loop.Context.Send(_ => started.TrySetResult(), null);
        var units = _deviceSettings.GetText(AdvertRepository.KEY);
        sdk.Initialize(
            new(
                _profiles.UserID,
                IsMuted: _audio.Mute || !_audio.Sound,
                IsVerbose: Constants.Admin,
                string.IsNullOrEmpty(units) ? null : units.Split(',')
            )
            {
                ExtraParameters = new Dictionary<string, string>
                {
                    ["initialization_delay_ms"] = "1",
                    ["eifc"] = settings.Eifc,
                },
            }
        );
        await started.Task;
        Log.Info($"[MaxSDK] SDK Initialized. Has User Consent: {sdk.HasUserConsent}");
        UpdateConsentStatuses();
        return true;
    }

    void EndConsentFlow(AdvertError? error, TaskCompletionSource<bool> completion)
    {
        UpdateConsentStatuses();
        if (error == null)
            Log.Info("[MaxSDK] Consent Flow: success!");
        else
            Log.Error($"[MaxSDK] Consent Flow: failure - [{error.Code}] {error.Message}");
        completion.TrySetResult(error == null);
    }

    void UpdateConsentStatuses()
    {
        if (
            sdk.GetPurposeConsent(1) is not { } storage
            || sdk.GetPurposeConsent(3) is not { } profiling
            || sdk.GetPurposeConsent(4) is not { } personalization
            || sdk.GetPurposeConsent(7) is not { } measurement
        )
            return;
        GoogleAllowAdStorage = storage;
        GoogleAllowAdUserData = storage && measurement;
        GoogleAllowAdPersonalization = profiling && personalization;
        OnConsentUpdate?.Invoke();
        Log.Info(
            $"[MaxSDK] TCF Consent statuses: raw values 1={storage}, 3={profiling}, 4={personalization}, "
                + $"7={measurement}. allowAdStorage={GoogleAllowAdStorage}, allowAdUserData={GoogleAllowAdUserData}, "
                + $"allowAdPersonalization={GoogleAllowAdPersonalization}"
        );
    }
}

/// <summary>Starts the pre-bid network, if there is one, before the mediation service.</summary>
sealed class AmazonLoader(IMediationSdk sdk, IPreBidSdk preBid, MediationSettings settings)
    : ApplovinLoader(sdk, settings)
{
    readonly string _applicationID = settings.PreBidApplicationID;

    protected override void OnStarting()
    {
        if (!preBid.IsAvailable)
            return;
        Log.Info($"[AmazonSDK] SDK Initialize with id {_applicationID} is admin {Constants.Admin}");
        preBid.Initialize(_applicationID, isTest: Constants.Admin);
        Log.Info($"[Advert] Amazon ads is test mode enabled {Constants.Admin}!");
    }
}
