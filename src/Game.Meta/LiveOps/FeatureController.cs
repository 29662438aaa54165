using Game.Services.Campaigns;

namespace Game.Meta.LiveOps;

/// <summary>Runs the feature of one campaign.</summary>
public abstract class FeatureController(IContentModel campaign, FeatureConfig config, ProfileRecord data)
{
    public IContentModel Campaign => campaign;
    public FeatureConfig Config => config;

    /// <summary>The feature's record, or the <see cref="ILiveEventProfile"/> of an event.</summary>
    public ProfileRecord Data => data;

    /// <summary>The running model, or <c>null</c> between the runs of an event.</summary>
    public CampaignFeatureModel? Model { get; private protected set; }

    [Inject]
    private protected DependencyContainer Services { get; private set; } = null!;

    /// <summary>Starts the feature and returns what the campaign talks to, or <c>null</c> if it cannot start.</summary>
    internal abstract ICampaignGuest? Start();

    internal virtual void Stop() => Model?.Destroy();
}

/// <summary>Runs a feature that has one model for its whole campaign.</summary>
sealed class SingleModelController(IContentModel campaign, FeatureConfig config, ProfileRecord data)
    : FeatureController(campaign, config, data)
{
    internal override ICampaignGuest? Start()
    {
        var model = (CampaignFeatureModel)Services.Create(Config.ModelType, Config, Data);
        if (!model.Initialize(Campaign))
            return null;
        Model = model;
        model.Resume();
        return model;
    }
}
