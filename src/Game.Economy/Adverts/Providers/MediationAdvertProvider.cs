using Engine.Graphics;
using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Keeps ad units loaded through an <see cref="IMediationSdk"/>, and shows them.</summary>
abstract partial class MediationAdvertProvider : IAdvertProvider, IInitialize, IDisposable
{
    /// <summary>The delay between failed loads doubles up to 2 to this power, in seconds.</summary>
    const int MaxBackOff = 6;

    /// <summary>Only admin builds have it.</summary>
    [Inject(Optional = true)]
    readonly IAutomationEnvironment? _environment = null;

    [Inject]
    readonly IAdvertLoadChecker _loadChecker = null!;

    [Inject]
    readonly Canvas _canvas = null!;

    readonly Dictionary<(AdvertType, string), AdUnit> _units = [];
    readonly Dictionary<(AdvertType, string), int> _failures = [];
    readonly Dictionary<(AdvertType, string), float> _preloadedRevenue = [];
    volatile IAdvertPlacement? _placement;
    AdUnit _bannerAdUnit;
    string? _createdBannerID;

    public event AdvertLoadHandler? AdvertLoad;
    public event AdvertLoadHandler? AdvertLoaded;

    public bool IsInitialized => _environment?.GetBool(AutomationParameters.NO_ADS) != true && Sdk.IsInitialized;
    public bool IsBusy => _placement != null;
    public AnchorPosition BannerPosition => AnchorPosition.BottomCenter;

    public int BannerDimension =>
        (int)(Sdk.AdaptiveBannerHeight * Sdk.ScreenDensity) is > 0 and var height
            ? height
            : (int)(_canvas.ViewSize.Y * 0.15f);

    [Inject]
    protected IMediationSdk Sdk { get; private set; } = null!;

    [Inject]
    protected Loop Loop { get; private set; } = null!;

    protected IAdvertPlacement? BannerPlacement { get; private set; }

    /// <summary>Changes whenever the banner is destroyed or replaced.</summary>
    protected int BannerRequestVersion { get; private set; }

    bool HasBanner => IsInitialized && _createdBannerID != null;

    public void Initialize() => Sdk.Raised += OnSdkEvent;

    public void Dispose() => Sdk.Raised -= OnSdkEvent;

    public bool Attach(IAdvertPlacement placement)
    {
        if (_placement != null)
            return false;
        OnAttachment("Attach placement", placement);
        _placement = placement;
        return true;
    }

    public void Detach(IAdvertPlacement placement)
    {
        if (placement == null || placement != _placement)
            return;
        OnAttachment("Detach placement", placement);
        _placement = null;
    }

    public bool AttachBanner(IAdvertPlacement placement)
    {
        if (BannerPlacement != null)
            return false;
        OnAttachment("Attach banner", placement);
        BannerPlacement = placement;
        return true;
    }

    public void DetachBanner(IAdvertPlacement? placement)
    {
        if (placement != BannerPlacement)
            return;
        OnAttachment("Detach banner", placement);
        BannerPlacement = null;
    }

    public void Setup(AdvertType type, AdUnit adUnit)
    {
        if (type == AdvertType.Banner)
        {
            _bannerAdUnit = adUnit;
            CreateBanner(adUnit);
        }
        else if (IsFullScreen(type) && !adUnit.IsEmpty)
        {
            _failures.Remove((type, adUnit.ID));
            _units[(type, adUnit.ID)] = adUnit;
            Load(type, adUnit.ID);
        }
    }

    public bool IsReady(AdvertType type, AdUnit adUnit) =>
        IsInitialized && !adUnit.IsEmpty && (Known(type) == AdvertType.Banner || Sdk.IsReady(type, adUnit.ID));

    public void Display(AdvertType type, AdUnit adUnit, string placement, bool mute)
    {
        if (!IsInitialized || adUnit.IsEmpty || !IsFullScreen(type))
            return;
        Sdk.IsMuted = mute;
        Sdk.Show(type, adUnit.ID, placement);
    }

    public void ShowMediationDebugger()
    {
        if (IsInitialized)
            Sdk.ShowDebugger();
    }

    public void ShowCMP()
    {
        if (IsInitialized)
            Sdk.ShowConsentFlow(error => Log.Info($"[Advert] The consent service has closed: {error?.Message}"));
    }

    public void ShowBanner(AdUnit adUnit)
    {
        if (!HasBanner)
            return;
        Log.Info($"[Advert] Banner - show: {Describe(adUnit.ID)}");
        Sdk.ShowBanner(adUnit.ID);
        Sdk.SetBannerAutoRefresh(adUnit.ID, true);
    }

    public void SetBannerBackground(Color color)
    {
        if (_createdBannerID != null)
            Sdk.SetBannerBackground(_bannerAdUnit.ID, color);
    }

    public void HideBanner(AdUnit adUnit)
    {
        if (!HasBanner)
            return;
        DetachBanner(BannerPlacement);
        Log.Info($"[Advert] Banner - hide: {Describe(adUnit.ID)}");
        Sdk.SetBannerAutoRefresh(adUnit.ID, false);
        Sdk.HideBanner(adUnit.ID);
    }

    public void DestroyBanner()
    {
        if (!HasBanner)
            return;
        DetachBanner(BannerPlacement);
        DestroyCreatedBanner();
    }

    public float GetPreloadedAdRevenue(AdvertType type, AdUnit adUnit) =>
        adUnit.IsEmpty ? 0 : _preloadedRevenue.GetValueOrDefault((Known(type), adUnit.ID));

    public void CheatSetPreloadedAdRevenue(AdvertType type, AdUnit adUnit, float revenue)
    {
        if (!adUnit.IsEmpty && Known(type) != AdvertType.Banner)
            _preloadedRevenue[(type, adUnit.ID)] = revenue;
    }

    /// <summary>Names an ad unit in the log.</summary>
    protected virtual string Describe(string unitID) => unitID;

    protected virtual void OnAttachment(string change, IAdvertPlacement? placement) { }

    protected virtual void OnLoadStart(AdvertType type, AdUnit unit) { }

    /// <summary>Asks the mediation service to load a full-screen unit, or to create the banner.</summary>
    protected virtual void RequestLoad(AdvertType type, string unitID)
    {
        if (type != AdvertType.Banner)
        {
            Sdk.Load(type, unitID);
            return;
        }
        Sdk.CreateBanner(unitID, BannerPosition);
        Sdk.SetBannerExtraParameter(unitID, "adaptive_banner", "true");
        Sdk.SetBannerBackground(unitID, Color.White);
        Sdk.SetBannerAutoRefresh(unitID, false);
    }

    static bool IsFullScreen(AdvertType type) => type is AdvertType.Rewarded or AdvertType.Interstitial;

    static AdvertType Known(AdvertType type) =>
        IsFullScreen(type) || type == AdvertType.Banner
            ? type
            : throw new ArgumentOutOfRangeException(nameof(type), type, "unknown advert type");

    void Load(AdvertType type, string unitID)
    {
        if (!_units.TryGetValue((type, unitID), out var unit) || !MayLoad(type, unitID))
            return;
        _preloadedRevenue.Remove((type, unitID));
        StartLoad(type, unit);
    }

    void CreateBanner(AdUnit unit)
    {
        if (_createdBannerID == unit.ID)
        {
            Log.Info($"[Advert] Banner - creation skipped: {Describe(unit.ID)}");
            return;
        }
        DestroyCreatedBanner();
        if (unit.IsEmpty || !MayLoad(AdvertType.Banner, unit.ID))
            return;
        _createdBannerID = unit.ID;
        StartLoad(AdvertType.Banner, unit);
    }

    void DestroyCreatedBanner()
    {
        BannerRequestVersion++;
        if (_createdBannerID is not { } id)
            return;
        Log.Info($"[Advert] Banner - destroy: {Describe(id)}");
        Sdk.SetBannerAutoRefresh(id, false);
        Sdk.DestroyBanner(id);
        _createdBannerID = null;
    }

    bool MayLoad(AdvertType type, string unitID)
    {
        if (_loadChecker.CheckLoad(type))
            return true;
        Log.Info($"[Advert] {type} disabled: {Describe(unitID)}");
        return false;
    }

    void StartLoad(AdvertType type, AdUnit unit)
    {
        Log.Info($"[Advert] {type} - loading start: {Describe(unit.ID)}");
        OnLoadStart(type, unit);
        AdvertLoad?.Invoke(new(type, unit.ID, unit.Name));
        RequestLoad(type, unit.ID);
    }
}
