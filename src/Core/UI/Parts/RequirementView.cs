namespace Core.UI;

/// <summary>Parts of a screen that are there only while conditions hold. Its screen says when to look again.</summary>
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
