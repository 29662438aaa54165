namespace Core.Common.Collections;

/// <summary>
/// An ordered dictionary in which a missing key reads as <c>default</c> and <see cref="Values"/> omits nulls.
/// </summary>
/// <remarks>
/// .NET has a class of the same name, so other namespaces write <c>CoreCollections.OrderedDictionary</c>, or
/// <c>EventFields</c> for the fields of an analytics event.
/// </remarks>
public class OrderedDictionary<TKey, TValue> : System.Collections.Generic.OrderedDictionary<TKey, TValue>
    where TKey : notnull
{
    public OrderedDictionary() { }

    public OrderedDictionary(IEnumerable<KeyValuePair<TKey, TValue>> pairs)
        : base(pairs) { }

    public new TValue? this[TKey key]
    {
        get => TryGetValue(key, out var value) ? value : default;
        set => base[key] = value!;
    }

    /// <summary>The value at a position; writing keeps the key.</summary>
    public TValue this[int index]
    {
        get => GetAt(index).Value;
        set => SetAt(index, value);
    }

    public new List<TKey> Keys => [.. base.Keys];
    public new List<TValue> Values => [.. base.Values.Where(value => value != null)];

    public bool Contains(TKey key) => ContainsKey(key);

    /// <summary>Returns whether the pair's key is present, whatever its value.</summary>
    public bool Contains(KeyValuePair<TKey, TValue> pair) => ContainsKey(pair.Key);

    /// <summary>Removes the pair's key, whatever its value.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> pair) => Remove(pair.Key);

    public OrderedDictionary<TKey, TValue> Merge(TKey key, TValue? value, bool ignoreNulls = false)
    {
        if (value != null || !ignoreNulls)
            this[key] = value;
        return this;
    }

    public OrderedDictionary<TKey, TValue> Merge(
        IEnumerable<KeyValuePair<TKey, TValue>>? pairs,
        bool ignoreNulls = false
    )
    {
        foreach (var (key, value) in pairs ?? [])
            Merge(key, value, ignoreNulls);
        return this;
    }

    /// <summary>Removes the entries whose value is <c>null</c>.</summary>
    public OrderedDictionary<TKey, TValue> Cleanup()
    {
        for (var i = Count - 1; i >= 0; i--)
            if (GetAt(i).Value == null)
                RemoveAt(i);
        return this;
    }
}
