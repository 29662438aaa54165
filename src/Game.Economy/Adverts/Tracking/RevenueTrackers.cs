using Game.Adverts;
using Game.Services.Attribution;

namespace Game.Economy.Adverts;

/// <summary>Receives the revenue of every advert. Bind one to add it.</summary>
interface IAdvertTracker
{
    void Track(AdvertData data);
}

/// <summary>Reports revenue to the attribution service, if there is one.</summary>
sealed class AdvertAdjustTracker([Inject(Optional = true)] IAttributionSdk? sdk = null) : IAdvertTracker
{
    public void Track(AdvertData data)
    {
        var device = new Dictionary<string, string>
        {
            ["device_name"] = AnalyticsDeviceInfo.DeviceName,
            ["device_model"] = AnalyticsDeviceInfo.DeviceModel,
        };
        Log.Info($"[AdvertAdjustTracker] track {data.UnitID} {data.Network} {data.Placement} {data.Revenue}");
        sdk?.TrackAdRevenue(
            new("applovin_max_sdk", data.Network, data.UnitID, data.Placement, data.Revenue)
            {
                CallbackParameters = device,
                PartnerParameters = device,
            }
        );
    }
}

/// <summary>Passes on the mediation service's revenue reports, on the main loop.</summary>
sealed class AdRevenueSource(IMediationSdk sdk, Loop loop) : IAdRevenueSource, IInitialize, IDisposable
{
    public event Action<AdImpression>? RevenuePaid;

    public void Initialize() => sdk.Raised += OnSdkEvent;

    public void Dispose() => sdk.Raised -= OnSdkEvent;

    void OnSdkEvent(MediationEvent e)
    {
        if (e is not { Kind: MediationEventKind.RevenuePaid, Info: { } info })
            return;
        var impression = new AdImpression(e.UnitID, info.Network ?? "", info.Format ?? "", info.Revenue);
        loop.Context.Post(_ => RevenuePaid?.Invoke(impression), null);
    }
}
