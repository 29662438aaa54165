using System.Diagnostics.CodeAnalysis;

namespace Core.Common;

/// <summary>Helpers for accessing, searching and reshaping collections.</summary>
public static partial class CollectionExtensions
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IReadOnlyCollection<T>? list) =>
        list is null or { Count: 0 };

    public static T? Get<T>(this IReadOnlyList<T> list, int index, T? fallback = default) =>
        index >= 0 && index < list.Count ? list[index] : fallback;

    public static TValue? Get<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary,
        TKey key,
        TValue? defaultValue = default
    ) => dictionary.TryGetValue(key, out var value) ? value : defaultValue;

    /// <summary>Returns the key's value, or else the provider's result, which is not stored.</summary>
    public static TValue Get<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary,
        TKey key,
        Func<TValue> defaultValueProvider
    ) => dictionary.TryGetValue(key, out var value) ? value : defaultValueProvider();

    public static T? Peek<T>(this IReadOnlyList<T> list) => list.Count > 0 ? list[^1] : default;

    /// <summary>
    /// Removes and returns an element, by default the last; <c>default</c> if the list is empty.
    /// </summary>
    public static T? Pop<T>(this IList<T> list, int index = -1)
    {
        if (list.Count == 0)
            return default;
        if (index < 0)
            index = list.Count - 1;
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }

    public static int FindIndex<T>(this IReadOnlyList<T> self, Func<T, bool> predicate) => self.IndexOf(predicate);

    public static int IndexOf<T>(this IEnumerable<T> self, Func<T, bool> predicate)
    {
        foreach (var (index, item) in self.Index())
            if (predicate(item))
                return index;
        return -1;
    }

    public static int LastIndexOf<T>(this IEnumerable<T> self, Func<T, bool> predicate)
    {
        var last = -1;
        foreach (var (index, item) in self.Index())
            if (predicate(item))
                last = index;
        return last;
    }

    public static List<int> FindAllIndexes<T>(this IEnumerable<T> list, Func<T, bool> predicate) =>
        [.. list.Index().Where(i => predicate(i.Item)).Select(i => i.Index)];

    /// <summary>Returns a copy of the array with the item appended.</summary>
    public static T[] Add<T>(this T[]? target, T item) => [.. target ?? [], item];

    public static void AddRange<T>(this HashSet<T> self, IEnumerable<T> targets) => self.UnionWith(targets);

    /// <summary>Later pairs replace earlier ones.</summary>
    public static void AddRange<TKey, TValue>(
        this Dictionary<TKey, TValue> self,
        IEnumerable<KeyValuePair<TKey, TValue>> values
    )
        where TKey : notnull
    {
        foreach (var (key, value) in values)
            self[key] = value;
    }

    /// <summary>Truncates the list, or extends it with results of <paramref name="value"/>.</summary>
    public static void Resize<T>(this List<T> list, int size, Func<T> value)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(size);
        if (size < list.Count)
            list.RemoveRange(size, list.Count - size);
        list.EnsureCapacity(size);
        while (list.Count < size)
            list.Add(value());
    }

    public static void Resize<T>(this List<T> list, int size)
        where T : new() => list.Resize(size, () => new T());

    /// <summary>Moves an element, shifting those in between. Does nothing if an index is out of range.</summary>
    public static void Move<T>(this IList<T> list, int from, int to)
    {
        if (from < 0 || to < 0 || from == to || from >= list.Count || to >= list.Count)
            return;
        var item = list[from];
        list.RemoveAt(from);
        list.Insert(to, item);
    }

    public static void Swap<T>(this IList<T> self, int indexA, int indexB) =>
        (self[indexA], self[indexB]) = (self[indexB], self[indexA]);

    [return: NotNullIfNotNull(nameof(list))]
    public static List<T>? Unique<T>(this IEnumerable<T>? list) => list?.Distinct().ToList();

    public static List<List<T>> ChunkBy<T>(this IEnumerable<T> source, int chunkSize) =>
        [.. source.Chunk(chunkSize).Select(c => c.ToList())];

    public static IEnumerable<T> FilterCast<T>(this System.Collections.IEnumerable source) => source.OfType<T>();

    /// <summary>Enumerates all elements in row-major order.</summary>
    public static IEnumerable<T> GetAllValues<T>(this T[,,] self) => self.Cast<T>();

    /// <summary>
    /// Takes one element from each sequence in turn: (1, 2, 3), (4), (5, 6) give 1, 4, 5, 2, 6, 3.
    /// </summary>
    public static IEnumerable<T> Interleave<T>(this IEnumerable<IEnumerable<T>?> linq)
    {
        var sources = new List<IEnumerator<T>>();
        try
        {
            foreach (var source in linq)
                if (source != null)
                    sources.Add(source.GetEnumerator());
            for (var gaveAny = true; gaveAny; )
            {
                gaveAny = false;
                foreach (var source in sources)
                    if (source.MoveNext())
                    {
                        gaveAny = true;
                        yield return source.Current;
                    }
            }
        }
        finally
        {
            sources.ForEach(s => s.Dispose());
        }
    }

    public static IEnumerable<T> Interleave<T>(this IEnumerable<T> first, params IEnumerable<T>?[] others) =>
        new[] { first }.Concat(others).Interleave();

    public static IDictionary<TKey, TValue> Merge<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary,
        TKey key,
        TValue value,
        bool ignoreNulls = false
    )
    {
        if (key == null)
            Log.Error("Key is NULL, skipping!");
        else if (value != null || !ignoreNulls)
            dictionary[key] = value;
        return dictionary;
    }

    public static IDictionary<TKey, TValue> Merge<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary,
        IEnumerable<KeyValuePair<TKey, TValue>>? values,
        bool ignoreNulls = false
    )
    {
        foreach (var (key, value) in values ?? [])
            dictionary.Merge(key, value, ignoreNulls);
        return dictionary;
    }

    public static List<T?> Clone<T>(this List<T> list)
        where T : class, ICloneable => list.ConvertAll(item => item?.Clone() as T);

    public static Dictionary<int, T?> Clone<T>(this Dictionary<int, T> dictionary)
        where T : class, ICloneable => dictionary.ToDictionary(pair => pair.Key, pair => pair.Value?.Clone() as T);

    /// <summary>Disposes all elements and clears the list.</summary>
    public static void Dispose<T>(this IList<T> list)
        where T : IDisposable?
    {
        for (int i = 0, count = list.Count; i < count; i++)
            list[i]?.Dispose();
        list.Clear();
    }
}
