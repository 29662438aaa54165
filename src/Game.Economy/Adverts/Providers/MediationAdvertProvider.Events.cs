using Game.Adverts;
using static Game.Economy.Adverts.MediationEventKind;

namespace Game.Economy.Adverts;

abstract partial class MediationAdvertProvider
{
    readonly Dictionary<string, string?> _reviewIDsByCreative = [];

    /// <summary>Returns the name by which the log refers to an event's handler.</summary>
    protected static string HandlerOf(MediationEvent e) => $"On{e.Type}Ad{e.Kind}";

    /// <summary>Called for an event that no placement is attached for.</summary>
    protected virtual void OnMissingPlacement(MediationEvent e) { }

    protected virtual void OnLoadEnd(AdvertData data) { }

    /// <summary>Returns the placement that earned an event's revenue.</summary>
    protected virtual IAdvertPlacement? FindEarner(MediationEvent e, IAdvertPlacement? attached) => attached;

    /// <summary>Moves an event to the main loop. It goes to the placement that is attached at this moment.</summary>
    void OnSdkEvent(MediationEvent e)
    {
        if (e.Type is not { } type)
            return;
        if (Constants.Admin && type == AdvertType.Rewarded && e.Kind != DisplayFailed)
        {
            var values = e.Kind == LoadFailed ? e.LoadFailureDetails : $"{e.Info?.Placement}&{e.Info?.Network}";
            Log.Warning($"[Advert] - {HandlerOf(e)}Event]{e.UnitID}&{values}");
        }
        var placement = _placement;
        Loop.Context.Post(_ => Guard(e, type, placement).Forget(), null);
    }

    async Task Guard(MediationEvent e, AdvertType type, IAdvertPlacement? placement)
    {
        try
        {
            if (type == AdvertType.Banner)
                HandleBanner(e);
            else
                await HandleFullScreen(e, type, placement);
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Log.Error($"[Advert] Exception in MaxSDK callback '{HandlerOf(e)}'", ex);
        }
    }

    void HandleBanner(MediationEvent e)
    {
        var data = DataOf(e, AdvertType.Banner);
        switch (e.Kind)
        {
            case Loaded:
                Log.Info($"[Advert] Banner - loading success: {Describe(e.UnitID)}");
                EndLoad(data);
                break;
            case LoadFailed:
                Log.Warning($"[Advert] Banner - loading failure: {Describe(e.UnitID)} with no retries!");
                EndLoad(data);
                break;
            case Clicked:
                Expect(BannerPlacement, e)?.OnAdClicked(data);
                break;
            case RevenuePaid:
                FindEarner(e, BannerPlacement)?.OnAdRevenuePaid(data);
                break;
            case ReviewCreativeIdGenerated when StoreCreativeAd(e):
                BannerPlacement?.OnAdReviewCreativeIdGenerated(data);
                break;
            case Expanded or Collapsed:
                Log.Info($"[Advert] Banner - {e.Kind.ToString().ToLowerInvariant()}: {Describe(e.UnitID)}");
                break;
        }
    }

    async Task HandleFullScreen(MediationEvent e, AdvertType type, IAdvertPlacement? placement)
    {
        var key = (type, e.UnitID);
        var data = DataOf(e, type);
        switch (e.Kind)
        {
            case Loaded:
                _failures.Remove(key);
                _preloadedRevenue[key] = (float)data.Revenue;
                if (type == AdvertType.Rewarded)
                    Log.Info($"[Advert] Rewarded - loading success: {Describe(e.UnitID)}");
                EndLoad(data);
                break;
            case LoadFailed:
                await Retry(e.UnitID, data);
                break;
            case Clicked:
                _preloadedRevenue.Remove(key);
                Expect(placement, e)?.OnAdClicked(data);
                break;
            case Displayed:
                _preloadedRevenue.Remove(key);
                Expect(placement, e)?.OnAdDisplayed(data);
                break;
            case DisplayFailed:
                Expect(placement, e)?.OnAdDisplayFailed(data);
                Load(type, e.UnitID);
                break;
            case ReceivedReward:
                Expect(placement, e)?.OnAdReceivedReward(data);
                break;
            case Hidden:
                // A reward that is reported just after the close still arrives first.
                await Loop.NextFrame();
                Expect(placement, e)?.OnAdHidden(data);
                Load(type, e.UnitID);
                break;
            case RevenuePaid:
                FindEarner(e, placement)?.OnAdRevenuePaid(data);
                break;
            case ReviewCreativeIdGenerated when StoreCreativeAd(e):
                Expect(placement, e)?.OnAdReviewCreativeIdGenerated(data);
                break;
        }
    }

    async Task Retry(string unitID, AdvertData failure)
    {
        var key = (failure.Type, unitID);
        var count = _failures[key] = _failures.GetValueOrDefault(key) + 1;
        var delay = 1 << Math.Min(MaxBackOff, count);
        Log.Warning(
            $"[Advert] {failure.Type} - loading failure: {Describe(unitID)} with {count} retries, delay {delay} sec"
        );
        EndLoad(failure);
        await Loop.Delay(delay);
        Load(failure.Type, unitID);
    }

    void EndLoad(AdvertData data)
    {
        OnLoadEnd(data);
        AdvertLoaded?.Invoke(data);
    }

    IAdvertPlacement? Expect(IAdvertPlacement? placement, MediationEvent e)
    {
        if (placement == null)
            OnMissingPlacement(e);
        return placement;
    }

    bool StoreCreativeAd(MediationEvent e)
    {
        if (e.Info?.Creative is not { Length: > 0 } creative)
            return false;
        _reviewIDsByCreative[creative] = e.ReviewCreativeId;
        return true;
    }

    AdvertData DataOf(MediationEvent e, AdvertType type)
    {
        var unit = type == AdvertType.Banner ? _bannerAdUnit : _units.GetValueOrDefault((type, e.UnitID));
        var hasFormat =
            e.Kind is RevenuePaid or ReviewCreativeIdGenerated || (type, e.Kind) is (AdvertType.Banner, Clicked);
        return new(type, e.UnitID, unit.ID == e.UnitID ? unit.Name : null)
        {
            Placement = e.Info?.Placement,
            Network = e.Info?.Network,
            Creative = e.Info?.Creative,
            ReviewCreativeId = e.ReviewCreativeId ?? _reviewIDsByCreative.GetValueOrDefault(e.Info?.Creative ?? ""),
            Format = hasFormat ? e.Info?.Format : null,
            Revenue = e.Info?.Revenue ?? 0,
            Status = e.Kind == Loaded ? AdvertStatus.Ready : e.Error.ToAdvertStatus(),
            Error = e.Kind == DisplayFailed ? e.Error : null,
            Result = e.Kind switch
            {
                Loaded or ReceivedReward => AdvertResult.Success,
                LoadFailed or DisplayFailed => AdvertResult.Failure,
                Hidden => type == AdvertType.Rewarded ? AdvertResult.Dismiss : AdvertResult.Success,
                _ => AdvertResult.Unknown,
            },
        };
    }
}
