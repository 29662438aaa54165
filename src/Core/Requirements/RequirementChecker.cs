namespace Core.Requirements;

/// <summary>Evaluates any requirement through its checker. One that cannot be evaluated is not met.</summary>
public sealed class RequirementChecker
{
    readonly Dictionary<Type, IRequirementChecker> _checkers = [];

    [Inject]
    readonly DependencyContainer? _project = null;

    /// <summary>An extra value supplied by the caller, available only during its check.</summary>
    public int? Target { get; private set; }

    /// <summary>Registers a checker, replacing earlier ones for the same types.</summary>
    public void Install(IRequirementChecker checker, params IEnumerable<Type> requirements)
    {
        foreach (var type in requirements)
            _checkers[type] = checker;
    }

    public void Uninstall(IRequirementChecker checker)
    {
        foreach (var (type, known) in _checkers)
            if (known == checker)
                _checkers.Remove(type);
    }

    /// <summary>Returns whether the requirement is met. <c>null</c> is always met.</summary>
    public bool Check(IRequirement? requirement)
    {
        if (requirement == null)
            return true;
        var type = requirement.GetType().Name;
        try
        {
            if (_checkers.TryGetValue(requirement.GetType(), out var checker))
                return checker.Check(requirement);
            // When the game quits, the checkers can leave before a closing window has asked its last question.
            if (_project is not { IsDisposed: true })
                Log.Error($"[RequirementChecker] ({type}) / {requirement} check failed: Checker not found!");
        }
        catch (Exception ex)
        {
            Log.Error($"[RequirementChecker] ({type}) / {requirement} check failed: {ex.Message}", ex);
        }
        return false;
    }

    /// <inheritdoc cref="Check(IRequirement?)"/>
    /// <param name="target">See <see cref="Target"/>.</param>
    public bool Check(IRequirement? requirement, int? target)
    {
        var before = Target;
        Target = target;
        try
        {
            return Check(requirement);
        }
        finally
        {
            Target = before;
        }
    }

    /// <summary>Whether all are met.</summary>
    public bool Check(IReadOnlyList<IRequirement>? requirements) => Test(requirements) == null;

    /// <summary>Returns the first unmet requirement, or <c>null</c> if all are met.</summary>
    public IRequirement? Test(IReadOnlyList<IRequirement>? requirements) =>
        requirements?.FirstOrDefault(requirement => !Check(requirement));

    public object? EvalCurrent(IRequirement requirement) =>
        Eval(requirement, "current", static (checker, r) => checker.EvalCurrent(r));

    public object? EvalTarget(IRequirement requirement) =>
        Eval(requirement, "target", static (checker, r) => checker.EvalTarget(r));

    public T? EvalCurrent<T>(IRequirement requirement) => EvalCurrent(requirement) is T value ? value : default;

    public T? EvalTarget<T>(IRequirement requirement) => EvalTarget(requirement) is T value ? value : default;

    object? Eval(IRequirement requirement, string what, Func<IRequirementChecker, IRequirement, object?> eval)
    {
        try
        {
            if (_checkers.TryGetValue(requirement.GetType(), out var checker))
                return eval(checker, requirement);
            Log.Error($"[RequirementChecker] {requirement} eval {what} failed: Checker not found!");
        }
        catch (Exception ex)
        {
            Log.Error($"[RequirementChecker] {requirement} eval {what} failed: {ex.Message}", ex);
        }
        return null;
    }
}
