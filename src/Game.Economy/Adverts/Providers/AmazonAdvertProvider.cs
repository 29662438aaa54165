using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>
/// The provider that asks for a bid before each banner and before the first load of each full-screen type. It finds
/// the placement of a revenue report by name, because the report may come long after the advert.
/// </summary>
sealed class AmazonAdvertProvider(IPreBidSdk preBid, MediationSettings settings) : MediationAdvertProvider
{
    const string AMAZON_AD_RESPONSE = "amazon_ad_response",
        AMAZON_AD_ERROR = "amazon_ad_error";
    const string DefaultBannerPlacement = "banner_core";
    const string Tag = $"[Advert] {nameof(AmazonAdvertProvider)}";

    [Inject]
    readonly AdvertRepository _repository = null!;

    [Inject]
    readonly AdvertManager _manager = null!;

    readonly HashSet<AdvertType> _typesWithBid = [];

    bool IsAmazonAdsEnabled => preBid.IsAvailable || _repository.Config?.AmazonAdsEnabled == true;

    protected override string Describe(string unitID) => $"adUnitId={unitID}";

    protected override void OnAttachment(string change, IAdvertPlacement? placement) =>
        Log.Info($"{Tag} {change}: {placement?.ID}");

    protected override void OnLoadStart(AdvertType type, AdUnit unit) =>
        Log.Info($"[Advert] {type} IsAmazonAdsEnabled: {IsAmazonAdsEnabled}, {Describe(unit.ID)}");

    protected override void RequestLoad(AdvertType type, string unitID)
    {
        if (!IsAmazonAdsEnabled || type != AdvertType.Banner && !_typesWithBid.Add(type))
        {
            base.RequestLoad(type, unitID);
            return;
        }
        BidRequest request = type switch
        {
            AdvertType.Banner => new(type, settings.BannerSlotID, 320, 50),
            AdvertType.Rewarded => new(type, settings.RewardedSlotID, 320, 480),
            _ => new(type, settings.InterstitialSlotID),
        };
        if (type != AdvertType.Rewarded)
            Log.Info($"[Advert] {type} Amazon slotId: {request.SlotID}, {Describe(unitID)}");
        var version = BannerRequestVersion;
        preBid.Request(request, bid => Loop.Context.Post(_ => OnBid(type, unitID, bid, version), null));
    }

    protected override void OnMissingPlacement(MediationEvent e)
    {
        if (e.Type == AdvertType.Banner)
            Log.Warning(MissingPlacement(e));
        else
            Log.Error(MissingPlacement(e));
    }

    protected override IAdvertPlacement? FindEarner(MediationEvent e, IAdvertPlacement? attached)
    {
        var isBanner = e.Type == AdvertType.Banner;
        var id = isBanner && string.IsNullOrEmpty(e.Info?.Placement) ? DefaultBannerPlacement : e.Info?.Placement;
        if (isBanner)
            Log.Info($"[Advert] Banner - revenue paid: {Describe(e.UnitID)}, placement={id}");
        if (_manager.TryGetPlacement(id, out var placement) || _manager.TryTakeDisposedPlacement(id, out placement))
            return placement;
        if (isBanner && attached == null)
            Log.Warning($"{MissingPlacement(e)}, placement={id}, adUnitIdentifier={e.UnitID}");
        else if (!isBanner && (attached == null || !string.IsNullOrEmpty(id) && id != attached.ID))
            Log.Warning($"{MissingPlacement(e)}, placement={id}");
        return attached;
    }

    string MissingPlacement(MediationEvent e) => $"{Tag}:{HandlerOf(e)} placement is null, {Describe(e.UnitID)}";

    void OnBid(AdvertType type, string unitID, Bid bid, int bannerVersion)
    {
        if (type == AdvertType.Banner && bannerVersion != BannerRequestVersion)
        {
            Log.Info($"[Advert] Banner Amazon request skipped: {Describe(unitID)}");
            return;
        }
        Log.Info(
            $"[Advert] {type} Amazon request {(bid.IsSuccess ? "Success:" : $"Fail {bid.Native},")} {Describe(unitID)}"
        );
        Sdk.SetLocalExtraParameter(type, unitID, bid.IsSuccess ? AMAZON_AD_RESPONSE : AMAZON_AD_ERROR, bid.Native);
        base.RequestLoad(type, unitID);
    }
}
