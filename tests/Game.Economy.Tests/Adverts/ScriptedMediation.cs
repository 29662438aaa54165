using Game.Adverts;
using Game.Economy.Adverts;

namespace Game.Economy.Tests.Adverts;

/// <summary>Records the calls to the three advert services, and answers only when told to.</summary>
sealed class ScriptedMediation : IMediationSdk, IPreBidSdk, IAdEventSdk
{
    public event Action? Initialized;
    public event Action<MediationEvent>? Raised;

    public List<string> Calls { get; } = [];
    public List<Action<Bid>> Bids { get; } = [];
    public Dictionary<int, bool?> Purposes { get; } = [];
    public MediationOptions? Options { get; private set; }

    public bool IsInitialized { get; set; }
    public bool IsMuted { get; set; }
    public bool HasUserConsent { get; set; }
    public bool IsGdprRegion => true;
    public float AdaptiveBannerHeight => 50;
    public float ScreenDensity => 2;
    public bool IsAvailable => true;

    public static void OnAnotherThread(Action action)
    {
        var thread = new Thread(() => action());
        thread.Start();
        thread.Join();
    }

    public void FinishStart()
    {
        IsInitialized = true;
        OnAnotherThread(() => Initialized?.Invoke());
    }

    public void Raise(
        MediationEventKind kind,
        string unit,
        string? placement = null,
        double revenue = 0,
        int? error = null
    ) =>
        OnAnotherThread(() =>
            Raised?.Invoke(
                new(kind, AdvertType.Rewarded, unit, new(placement, "net", "creative", "video", revenue))
                {
                    Error = error is { } code ? new(code, "failed") : null,
                }
            )
        );

    public void Initialize(MediationOptions options) => Options = options;

    public void Initialize(string applicationID, bool isTest) => Calls.Add("start bids");

    public bool? GetPurposeConsent(int purpose) => Purposes.GetValueOrDefault(purpose);

    public void ShowConsentFlow(Action<AdvertError?> completed) => OnAnotherThread(() => completed(null));

    public void Load(AdvertType type, string unitID) => Calls.Add($"load {unitID}");

    public bool IsReady(AdvertType type, string unitID) => true;

    public void Show(AdvertType type, string unitID, string placement) => Calls.Add($"show {unitID}");

    public void SetLocalExtraParameter(AdvertType type, string unitID, string key, object? value) =>
        Calls.Add($"{key} {unitID} {value}");

    public void CreateBanner(string unitID, AnchorPosition position) => Calls.Add($"create {unitID}");

    public void Request(BidRequest request, Action<Bid> answer) => Bids.Add(answer);

    public void TrackEvent(string name, IReadOnlyDictionary<string, string>? parameters) =>
        Calls.Add($"{name}:{parameters?.Count}");

    public void ProcessDeepLink(string url) => Calls.Add(url);

    public void ShowDebugger() { }

    public void SetBannerExtraParameter(string unitID, string key, string value) { }

    public void SetBannerBackground(string unitID, Color color) { }

    public void SetBannerAutoRefresh(string unitID, bool isOn) { }

    public void ShowBanner(string unitID) { }

    public void HideBanner(string unitID) { }

    public void DestroyBanner(string unitID) { }
}
