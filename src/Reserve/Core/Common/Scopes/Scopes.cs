using System.Diagnostics;
using System.Text;

namespace Core.Common;

// Usage: using var _ = ListScope<int>.Create(out var list);

public static class ListScope<T>
{
    public static PoolScope<List<T>> Create(out List<T> list) => new(out list, static l => l.Clear());
}

public static class HashSetScope<T>
{
    public static PoolScope<HashSet<T>> Create(out HashSet<T> hashSet) => new(out hashSet, static s => s.Clear());
}

public static class LinkedListScope<T>
{
    public static PoolScope<LinkedList<T>> Create(out LinkedList<T> linkedList) =>
        new(out linkedList, static l => l.Clear());
}

public static class QueueScope<T>
{
    public static PoolScope<Queue<T>> Create(out Queue<T> queue) => new(out queue, static q => q.Clear());
}

public static class StackScope<T>
{
    public static PoolScope<Stack<T>> Create(out Stack<T> stack) => new(out stack, static s => s.Clear());
}

public static class DictionaryScope<TKey, TValue>
    where TKey : notnull
{
    public static PoolScope<Dictionary<TKey, TValue>> Create(out Dictionary<TKey, TValue> dictionary) =>
        new(out dictionary, static d => d.Clear());
}

public static class SortedDictionaryScope<TKey, TValue>
    where TKey : notnull
{
    public static PoolScope<SortedDictionary<TKey, TValue>> Create(out SortedDictionary<TKey, TValue> dictionary) =>
        new(out dictionary, static d => d.Clear());
}

public static class OrderedDictionaryScope<TKey, TValue>
    where TKey : notnull
{
    public static PoolScope<CoreCollections.OrderedDictionary<TKey, TValue>> Create(
        out CoreCollections.OrderedDictionary<TKey, TValue> dictionary
    ) => new(out dictionary, static d => d.Clear());
}

public static class StringBuilderScope
{
    public static PoolScope<StringBuilder> Create(out StringBuilder stringBuilder) =>
        new(out stringBuilder, static b => b.Clear());
}

public static class StopwatchScope
{
    public static PoolScope<Stopwatch> Create(out Stopwatch stopwatch) => new(out stopwatch, static s => s.Reset());
}
