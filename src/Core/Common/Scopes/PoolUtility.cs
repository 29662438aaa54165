namespace Core.Common;

/// <summary>A stack of idle instances of one type. Not thread-safe.</summary>
static class PoolUtility<T>
    where T : class, new()
{
    static readonly Stack<T> Values = new();

    public static T Pull() => Values.TryPop(out var idle) ? idle : new();

    public static void Push(T value) => Values.Push(value);
}

/// <summary>Rents a pooled instance until disposed. Do not copy it or dispose it twice.</summary>
public readonly struct PoolScope<T> : IDisposable
    where T : class, new()
{
    readonly T _instance;
    readonly Action<T> _clear;

    internal PoolScope(out T instance, Action<T> clear)
    {
        _instance = instance = PoolUtility<T>.Pull();
        _clear = clear;
    }

    public void Dispose()
    {
        _clear(_instance);
        PoolUtility<T>.Push(_instance);
    }
}
