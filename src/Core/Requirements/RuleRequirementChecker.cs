namespace Core.Requirements;

/// <summary>A checker that is defined by one rule per requirement type.</summary>
public abstract class RuleRequirementChecker : IRequirementChecker, IDisposable
{
    RequirementChecker _checker = null!;
    RequirementRule[] _rules = [];

    protected abstract RequirementRule[] Rules { get; }

    public object? EvalCurrent(IRequirement requirement) => Find(requirement)?.Current(requirement);

    public object? EvalTarget(IRequirement requirement) => Find(requirement)?.Target(requirement);

    public bool Check(IRequirement requirement) => Find(requirement)?.Check(requirement) == true;

    public void Dispose() => _checker.Uninstall(this);

    RequirementRule? Find(IRequirement? requirement) => Array.Find(_rules, rule => rule.Type == requirement?.GetType());

    [Inject]
    void Inject(RequirementChecker checker)
    {
        _checker = checker;
        _rules = Rules;
        checker.Install(this, [.. _rules.Select(rule => rule.Type)]);
    }
}
