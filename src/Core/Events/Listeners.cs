namespace Core.Events;

/// <summary>One handler of one object.</summary>
sealed class Listener(object target, HandleMethodInfo method, DependencyContainer container)
{
    readonly IEventListener? _self = target as IEventListener;
    readonly Component? _component = target as Component;

    public object Target => target;
    public HandleMethodInfo Method => method;
    public DependencyContainer Container => container;
    public bool IsRemoved { get; set; }

    public bool IsDead => _component is { IsDestroyed: true } || _self is { IsListenerKilled: true };
    public bool IsActive => _self is not { IsListenerActive: false };
}

/// <summary>
/// The handlers of one event type, in calling order. A dispatch iterates over an immutable snapshot,
/// which is rebuilt only after a handler was added or removed.
/// </summary>
sealed class Listeners
{
    readonly List<Listener> _all = [];
    Listener[]? _snapshot;
    int _removed;

    public int Count => _all.Count - _removed;

    public Listener[] Snapshot()
    {
        if (_removed > 0)
            Sweep();
        return _snapshot ??= [.. _all];
    }

    public void Add(Listener listener)
    {
        var at = _all.Count;
        while (at > 0 && _all[at - 1].Method.Priority > listener.Method.Priority)
            at--;
        _all.Insert(at, listener);
        _snapshot = null;
    }

    public void Remove(Listener listener)
    {
        listener.IsRemoved = true;
        _snapshot = null;
        if (++_removed > 16 + _all.Count / 2)
            Sweep();
    }

    void Sweep()
    {
        _all.RemoveAll(static l => l.IsRemoved);
        _removed = 0;
    }
}
