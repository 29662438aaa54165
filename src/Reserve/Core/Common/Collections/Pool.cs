namespace Core.Common.Collections;

/// <summary>A first-in, first-out store of idle items. It does not create items.</summary>
public sealed class Pool<T> : LinkedList<T>
    where T : class
{
    public T? Fetch()
    {
        var first = First?.Value;
        if (first != null)
            RemoveFirst();
        return first;
    }

    public void Store(T? item)
    {
        if (item != null)
            AddLast(item);
    }
}
