using Game.Services.Kestrane;

namespace Game.Services.Campaigns;

/// <summary>Reports the load steps and milestones of campaigns to analytics.</summary>
public abstract class ContentTracker(QMX qmx)
{
    public void Track(string step, Campaign campaign) => qmx.LogEvent(GetEvent(step), Describe(campaign));

    public void Track(string milestone, IContentModel model) =>
        qmx.LogEvent(
            GetEvent(milestone),
            Describe(model.Campaign).Merge("status", model.Status).Merge("timer", model.Countdown)
        );

    protected abstract string GetEvent(string step);

    static Properties Describe(Campaign campaign) =>
        new()
        {
            { "campaign", campaign.ID },
            { "campaign_status", campaign.Status.ToString().ToLowerInvariant() },
            { "type", campaign.Type },
            { "bundle", campaign.Content is "" ? null : campaign.Content },
            { "bundle_generation", campaign.Generation },
            { "bundle_version", campaign.Version },
        };
}
