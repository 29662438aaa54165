namespace Core.Items;

/// <summary>Makes its object the landing point of some items while it is active.</summary>
public sealed class ItemsTargetAnchor(params IReadOnlyList<ItemReference> items) : Component
{
    protected override void Added()
    {
        foreach (var item in items)
            Object.Add(new Anchor(item.ToString()));
    }
}
