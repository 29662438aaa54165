namespace Core.UI;

/// <summary>Shows elements only if their requirements hold. The owner calls <see cref="UpdateView"/>.</summary>
public sealed class RequirementView(
    params IReadOnlyList<(Element View, IReadOnlyList<IRequirement> Requirements)> parts
) : Component
{
    [Inject]
    readonly RequirementChecker _checker = null!;

    public void UpdateView()
    {
        foreach (var (view, requirements) in parts)
            view.Object.IsActiveSelf = _checker.Check(requirements);
    }
}
