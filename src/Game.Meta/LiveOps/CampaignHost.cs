using Game.Economy.Offers;
using Game.Services.Campaigns;

namespace Game.Meta.LiveOps;

/// <summary>What both kinds of campaign do to run a feature.</summary>
sealed class CampaignHost(IContentModel campaign, List<FeatureManager> managers, OfferManager offers)
{
    FeatureManager? _manager;

    public ICampaignGuest? Guest { get; private set; }

    public bool Register(FeatureConfig? config, ProfileRecord data, OfferConfig? offer)
    {
        _manager = managers.Find(manager => manager.ModelType.IsAssignableFrom(config?.ModelType));
        if (_manager == null)
        {
            var fault = config == null ? "its configuration is missing" : $"{config.ModelType.Name} has no manager";
            Log.Error($"[{campaign.Type}] Can not create {campaign.ID}: {fault}");
            return false;
        }
        Guest = _manager.Register(campaign, config!, data);
        if (Guest != null)
            offers.Register(campaign.ID, offer, new LoadableOfferParams(campaign)).Forget();
        return Guest != null;
    }

    public void Complete(ContentStatus status)
    {
        Guest?.Complete();
        offers.Fulfill(campaign.ID, (OfferStatus)status, "Complete");
    }

    public void Unregister()
    {
        offers.Unregister(campaign.ID);
        _manager?.Unregister(campaign);
        Guest = null;
    }
}
