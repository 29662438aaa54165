using System.Collections;

namespace Core.Common.Collections;

/// <summary>
/// A dictionary that keeps its pairs in insertion order until <see cref="Sort"/> reorders them.
/// </summary>
public class IndexedDictionary<TKey, TValue> : IDictionary<TKey, TValue>
    where TKey : notnull
{
    readonly Dictionary<TKey, TValue> _value = [];
    readonly List<KeyValuePair<TKey, TValue>> _index = [];

    public IndexedDictionary() { }

    public IndexedDictionary(IEnumerable<KeyValuePair<TKey, TValue>> dictionary)
    {
        foreach (var (key, value) in dictionary)
            Add(key, value);
    }

    public int Count => _value.Count;
    public bool IsReadOnly => false;

    /// <summary>In unspecified order.</summary>
    public ICollection<TKey> Keys => _value.Keys;

    /// <inheritdoc cref="Keys"/>
    public ICollection<TValue> Values => _value.Values;

    /// <summary>Gets or sets a value. Replacing a value keeps its position.</summary>
    public TValue this[TKey key]
    {
        get => _value[key];
        set
        {
            _value[key] = value;
            var at = IndexOfKey(key);
            if (at < 0)
                _index.Add(new(key, value));
            else
                _index[at] = new(key, value);
        }
    }

    public void Add(TKey key, TValue value)
    {
        _value.Add(key, value);
        _index.Add(new(key, value));
    }

    /// <summary>Adds a pair, replacing the value of an existing key.</summary>
    public void Add(KeyValuePair<TKey, TValue> item) => this[item.Key] = item.Value;

    public KeyValuePair<TKey, TValue> Get(int index) => _index[index];

    public int IndexOfKey(TKey key) => _index.FindIndex(pair => EqualityComparer<TKey>.Default.Equals(pair.Key, key));

    public bool ContainsKey(TKey key) => _value.ContainsKey(key);

    public bool Contains(KeyValuePair<TKey, TValue> item) => ContainsKey(item.Key);

    public bool TryGetValue(TKey key, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out TValue value) =>
        _value.TryGetValue(key, out value);

    public bool Remove(TKey key)
    {
        var at = IndexOfKey(key);
        if (at < 0)
            return false;
        _index.RemoveAt(at);
        return _value.Remove(key);
    }

    public bool Remove(KeyValuePair<TKey, TValue> item) =>
        TryGetValue(item.Key, out var value)
        && EqualityComparer<TValue>.Default.Equals(value, item.Value)
        && Remove(item.Key);

    public void Sort(Comparison<KeyValuePair<TKey, TValue>> comparison) => _index.Sort(comparison);

    public void Clear()
    {
        _value.Clear();
        _index.Clear();
    }

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => _index.CopyTo(array, arrayIndex);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => _index.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
