namespace Game.Meta.LiveOps;

interface IFeatureRequirement : IRequirement
{
    object? Target { get; }

    object? Current(IEnumerable<CampaignFeatureModel> features);
    bool IsMet(IEnumerable<CampaignFeatureModel> features);
}

/// <summary>Compares a value of a feature's running models. Subclasses need no checker.</summary>
/// <typeparam name="TValue"><see cref="bool"/>, <see cref="int"/>, <see cref="long"/> or <see cref="float"/>.</typeparam>
public abstract class FeatureRequirement<TModel, TValue> : Requirement<TValue>, IFeatureRequirement
    where TModel : CampaignFeatureModel
{
    object? IFeatureRequirement.Target => Value;

    object? IFeatureRequirement.Current(IEnumerable<CampaignFeatureModel> features) =>
        Evaluate(features.OfType<TModel>());

    bool IFeatureRequirement.IsMet(IEnumerable<CampaignFeatureModel> features) =>
        ((object)this, (object?)Evaluate(features.OfType<TModel>())) switch
        {
            (Requirement<bool> requirement, bool value) => requirement.Check(value),
            (Requirement<int> requirement, int value) => requirement.Check(value),
            (Requirement<long> requirement, long value) => requirement.Check(value),
            (Requirement<float> requirement, float value) => requirement.Check(value),
            _ => false,
        };

    protected abstract TValue Evaluate(IEnumerable<TModel> models);
}

/// <summary>Compares the seconds left in a feature's first model.</summary>
public abstract class RequirementCountdown<TModel> : FeatureRequirement<TModel, long>
    where TModel : CampaignFeatureModel
{
    /// <summary>The value while no model runs.</summary>
    protected virtual long Fallback => 0;

    protected override long Evaluate(IEnumerable<TModel> models) => models.FirstOrDefault()?.Countdown ?? Fallback;
}

sealed class FeatureRequirementChecker(List<FeatureManager> managers) : RuleRequirementChecker
{
    protected override RequirementRule[] Rules =>
        [
            .. from type in ReflectionUtils.GetAllTypesOf<IFeatureRequirement>()
            where !type.IsAbstract
            select new RequirementRule(
                type,
                r => ((IFeatureRequirement)r).Current(Features),
                r => ((IFeatureRequirement)r).Target,
                r => ((IFeatureRequirement)r).IsMet(Features)
            ),
        ];

    IEnumerable<CampaignFeatureModel> Features => managers.SelectMany(manager => manager.Features);
}
