using Kernel.Level;

namespace Kernel.Restrictions;

/// <summary>What the player may tap while a tutorial leads the way. Without restrictions, everything.</summary>
public sealed class RestrictionsController(LevelModel level)
{
    readonly List<IRestriction> _restrictions = [];

    public void SetRestrictions(IEnumerable<IRestriction> restrictions) => _restrictions.AddRange(restrictions);

    public void RemoveRestrictions(IEnumerable<IRestriction> restrictions)
    {
        foreach (var restriction in restrictions)
            _restrictions.Remove(restriction);
    }

    /// <summary>One restriction that lets it through is enough.</summary>
    public bool IsAvailable(IRestrictionModel model) =>
        _restrictions.Count == 0 || _restrictions.Exists(restriction => restriction.IsAvailable(level, model));
}
