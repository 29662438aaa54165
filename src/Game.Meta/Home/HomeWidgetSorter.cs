namespace Game.Meta.Home;

/// <summary>
/// Sorts equal widgets by their ids. Events load side by side, so that widgets arrive in another order at each start.
/// </summary>
/// <param name="main">What decides first; by default the order.</param>
sealed class HomeWidgetSorter(IComparer<UIModule>? main = null) : IComparer<UIModule>
{
    public int Compare(UIModule? x, UIModule? y)
    {
        if (x == null || y == null)
            return 0;
        var result = main?.Compare(x, y) ?? x.Order.CompareTo(y.Order);
        return result != 0 ? result : string.CompareOrdinal(x.InstanceID, y.InstanceID);
    }
}
