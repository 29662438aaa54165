namespace Core.UI;

/// <summary>Distributes children over several rows, starting a row when the previous one is full.</summary>
public sealed class DynamicLayout : Column
{
    readonly IReadOnlyList<Element> _groups;

    public DynamicLayout(params IReadOnlyList<Element> groups)
    {
        Add(_groups = groups);
        foreach (var group in groups)
            group.Object.IsActiveSelf = false;
    }

    /// <summary>The number of slots in a row. When all rows are full, they grow evenly.</summary>
    public int GroupSizeLimit { get; init; } = 6;

    /// <summary>An element shown while this layout is empty.</summary>
    public Element? ReplaceLayout { get; init; }

    /// <returns>A new empty slot.</returns>
    public Element AddChild()
    {
        var group = _groups.FirstOrDefault(group => Count(group) < GroupSizeLimit)
            ?? _groups.MinBy(Count)
            ?? throw new InvalidOperationException("Dynamic Layout has no valid groups!");
        var place = new Element();
        group.Add(place);
        group.Object.IsActiveSelf = true;
        Show(true);
        return place;
    }

    /// <summary>Destroys all slots and their contents.</summary>
    public void Destroy()
    {
        foreach (var group in _groups)
        {
            group.Object.DestroyChildren();
            group.Object.IsActiveSelf = false;
        }
        Show(false);
    }

    void Show(bool isFilled)
    {
        Object.IsActiveSelf = isFilled;
        ReplaceLayout?.Object.IsActiveSelf = !isFilled;
    }

    static int Count(Element group) => group.Object.Children.Count;
}
