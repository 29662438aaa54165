namespace Game.Meta.LiveOps;

/// <summary>Compares whether any model of a feature is active.</summary>
public abstract class RequirementAnyActive<TModel> : FeatureRequirement<TModel, bool>
    where TModel : CampaignFeatureModel
{
    protected override bool Evaluate(IEnumerable<TModel> models) => models.Any(model => model.IsActive);
}
