using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>The provider for a game without a pre-bid network. It leaves a breadcrumb for every load.</summary>
sealed class ApplovinAdvertProvider : MediationAdvertProvider
{
    protected override void OnLoadStart(AdvertType type, AdUnit unit) =>
        AdvertDiagnostics.TrackLoad("load_start", type, unit);

    protected override void OnLoadEnd(AdvertData data) =>
        AdvertDiagnostics.TrackCallback(data.Result == AdvertResult.Success ? "load_success" : "load_failure", data);
}
