namespace Game.Meta.LiveOps;

/// <summary>A request to show a feature's widget.</summary>
/// <param name="template">The class name of a <see cref="FeatureWidget{TModel}"/>.</param>
/// <param name="root">The slot; by default the events tab for an <see cref="IMetaTabWidgetProvider"/>, else the left column.</param>
public class FeatureWidgetModel(
    CampaignFeatureModel feature,
    string template,
    string? root = null,
    int order = int.MaxValue
)
    : UIModuleInjection(
        template,
        root ?? (feature is IMetaTabWidgetProvider ? HomeRoots.Events : HomeRoots.Left),
        feature.ID,
        order
    )
{
    public CampaignFeatureModel Feature => feature;
}
