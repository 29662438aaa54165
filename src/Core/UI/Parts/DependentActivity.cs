namespace Core.UI;

/// <summary>Other things are seen together with its object; inverted, in its place.</summary>
public sealed class DependentActivity(params IReadOnlyList<Element> targets) : Component
{
    public bool Invert { get; init; }

    public void Show() => Switch(!Invert);

    public void Hide() => Switch(Invert);

    protected override void Enabled() => Show();

    protected override void Disabled() => Hide();

    void Switch(bool isSeen)
    {
        foreach (var target in targets)
            target.Object.IsActiveSelf = isSeen;
    }
}
