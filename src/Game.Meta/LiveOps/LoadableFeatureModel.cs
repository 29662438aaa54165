using Game.Economy.Offers;
using Game.Services.Campaigns;
using Game.Services.Kestrane;

namespace Game.Meta.LiveOps;

/// <summary>Connects a loadable campaign to the manager of its feature.</summary>
public class LoadableFeatureModel(Campaign campaign, LoadableFeatureConfig config, LoadableFeatureRecord record)
    : LCModel<LoadableFeatureConfig, LoadableFeatureRecord>(campaign, config, record)
{
    CampaignHost? _host;

    public override bool IsExpired => base.IsExpired && _host?.Guest?.KeepsCampaign != true;

    protected override Task<bool> OnInitialize() =>
        Task.FromResult(_host!.Register(Config.Feature, Record.Data, Config.OfferConfig));

    protected override void OnComplete(ContentStatus status) => _host?.Complete(status);

    protected override void OnDispose() => _host?.Unregister();

    [Inject]
    void CreateHost(List<FeatureManager> managers, OfferManager offers) => _host = new(this, managers, offers);
}
