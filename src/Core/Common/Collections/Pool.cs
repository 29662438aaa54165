namespace Core.Common.Collections;

/// <summary>Idle items, handed out again in the order in which they came back. It makes none itself.</summary>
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
