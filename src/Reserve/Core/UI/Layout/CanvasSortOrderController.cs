namespace Core.UI;

/// <summary>Keeps an element's sorting order relative to the nearest sorted element above it.</summary>
/// <param name="root">Whether the order is absolute, such as a <see cref="UISortingLayer"/> value.</param>
public sealed class CanvasSortOrderController(int order, bool root = false) : Component
{
    int _order = order;

    public int Order => root ? _order : ParentOrder + _order;

    public int ParentOrder
    {
        get
        {
            for (var at = Object.Parent; at != null; at = at.Parent)
                if ((at.Get<CanvasSortOrderController>()?.Order ?? at.Get<Element>()?.Sorting) is { } found)
                    return found;
            return 0;
        }
    }

    /// <summary>Changes the order. The element follows at the end of the frame.</summary>
    public void SetOrder(int value) => _order = value;

    protected override void LateUpdate(float dt) => Object.Get<Element>()?.Sorting = Order;
}
