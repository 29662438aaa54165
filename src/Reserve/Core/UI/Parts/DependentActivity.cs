namespace Core.UI;

/// <summary>Activates other elements while its own object is active, or while it is inactive if inverted.</summary>
public sealed class DependentActivity(params IReadOnlyList<Element> targets) : Component
{
    public bool Invert { get; init; }

    public void Show() => Switch(!Invert);

    public void Hide() => Switch(Invert);

    protected override void Enabled() => Show();

    protected override void Disabled() => Hide();

    void Switch(bool isActive)
    {
        foreach (var target in targets)
            target.Object.IsActiveSelf = isActive;
    }
}
