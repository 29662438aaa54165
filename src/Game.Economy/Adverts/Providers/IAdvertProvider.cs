using Game.Adverts;

namespace Game.Economy.Adverts;

public delegate void AdvertLoadHandler(AdvertData data);

/// <summary>Loads and shows the adverts of a mediation service. It calls placements on the main loop.</summary>
public interface IAdvertProvider
{
    /// <summary>Raised when a unit starts loading.</summary>
    event AdvertLoadHandler? AdvertLoad;

    /// <summary>Raised when a load has ended. Any result but success is a failure.</summary>
    event AdvertLoadHandler? AdvertLoaded;

    /// <summary>Whether a placement is attached for a full-screen advert.</summary>
    bool IsBusy { get; }

    AnchorPosition BannerPosition { get; }

    /// <summary>The banner's height in design units.</summary>
    int BannerDimension { get; }

    /// <summary>Directs the callbacks of full-screen adverts to a placement. Fails while one is attached.</summary>
    bool Attach(IAdvertPlacement placement);
    void Detach(IAdvertPlacement placement);

    /// <summary>Directs the banner's callbacks to a placement. Fails while one is attached.</summary>
    bool AttachBanner(IAdvertPlacement placement);
    void DetachBanner(IAdvertPlacement? placement);

    /// <summary>Starts to keep a unit loaded, or creates the banner.</summary>
    void Setup(AdvertType type, AdUnit adUnit);
    bool IsReady(AdvertType type, AdUnit adUnit);

    /// <summary>Shows a loaded advert. The outcome reaches the attached placement.</summary>
    void Display(AdvertType type, AdUnit adUnit, string placement, bool mute);

    void ShowMediationDebugger();

    /// <summary>Opens the mediation service's consent dialog.</summary>
    void ShowCMP();

    void ShowBanner(AdUnit adUnit);
    void SetBannerBackground(Color color);
    void HideBanner(AdUnit adUnit);
    void DestroyBanner();

    /// <summary>Returns the revenue expected from the unit's loaded advert, or 0 if it is unknown.</summary>
    float GetPreloadedAdRevenue(AdvertType type, AdUnit adUnit);
    void CheatSetPreloadedAdRevenue(AdvertType type, AdUnit adUnit, float revenue);
}

interface IAdvertLoadChecker
{
    /// <summary>Returns whether adverts of a type may be loaded now.</summary>
    bool CheckLoad(AdvertType type);
}
