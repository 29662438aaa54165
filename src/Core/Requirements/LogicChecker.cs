namespace Core.Requirements;

/// <summary>Evaluates the logical combinations of requirements.</summary>
sealed class LogicChecker()
    : RequirementCheckerBase(
        typeof(RequirementAND),
        typeof(RequirementOR),
        typeof(RequirementNOT),
        typeof(RequirementDISABLED)
    )
{
    public override object? EvalCurrent(IRequirement requirement) =>
        requirement switch
        {
            RequirementAND all => all.AND.Count(Checker.Check),
            RequirementOR or RequirementNOT => Check(requirement) ? 1 : 0,
            RequirementDISABLED => false,
            _ => null,
        };

    public override object? EvalTarget(IRequirement requirement) =>
        requirement switch
        {
            RequirementAND all => all.AND.Count,
            RequirementOR or RequirementNOT => 1,
            RequirementDISABLED => false,
            _ => null,
        };

    public override bool Check(IRequirement requirement) =>
        requirement switch
        {
            RequirementAND all => all.AND.All(Checker.Check),
            RequirementOR any => any.OR.Any(Checker.Check),
            RequirementNOT not => !Checker.Check(not.NOT),
            _ => false,
        };
}
