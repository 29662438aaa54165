using Game.Requirements;
using Game.Tutorials;

namespace Game.Economy.SkipLevel;

/// <summary>Keeps a level from being skipped while it has a tutorial to show.</summary>
sealed class SkipLevelTutorialPolicy(RequirementChecker checker)
{
    [Inject]
    readonly ITutorialProgress _tutorials = null!;

    public bool HasIncompleteTutorialForCurrentLevel() => _tutorials.PendingRequirements.Any(MatchesCurrentLevel);

    /// <summary>Returns whether any level condition holds now. Conditions under a NOT do not count.</summary>
    public bool MatchesCurrentLevel(IRequirement requirement) =>
        requirement switch
        {
            ILevelRequirement => checker.Check(requirement),
            RequirementAND all => all.AND.Any(MatchesCurrentLevel),
            RequirementOR any => any.OR.Any(MatchesCurrentLevel),
            _ => false,
        };
}
