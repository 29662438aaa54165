using Kernel.Level;

namespace Kernel.Restrictions;

/// <summary>Limits what the player may tap during a tutorial. Without restrictions, every tap is allowed.</summary>
public sealed class RestrictionsController(LevelModel level)
{
    readonly List<IRestriction> _restrictions = [];

    public void SetRestrictions(IEnumerable<IRestriction> restrictions) => _restrictions.AddRange(restrictions);

    public void RemoveRestrictions(IEnumerable<IRestriction> restrictions)
    {
        foreach (var restriction in restrictions)
            _restrictions.Remove(restriction);
    }

    /// <summary>Returns whether there are no restrictions or at least one allows the tap.</summary>
    public bool IsAvailable(IRestrictionModel model) =>
        _restrictions.Count == 0 || _restrictions.Exists(restriction => restriction.IsAvailable(level, model));
}
