using System.Collections;

namespace Core.Common.Collections;

/// <summary>A tree of values, each addressed by a path of keys.</summary>
public sealed class TreeRoot<TKey, TValue> : IEnumerable<TreeNode<TKey, TValue>>
    where TKey : notnull
{
    public TreeNode<TKey, TValue> Root { get; } = new(default!, default!);

    public TreeNode<TKey, TValue>? Get(TKey key) => Root.Get(key);

    /// <summary>Sets the value at a path, creating missing nodes.</summary>
    public void Add(IEnumerable<TKey> keys, TValue value) =>
        keys.Aggregate(Root, (node, key) => node.Fetch(key)).Value = value;

    /// <summary>Returns every value with its path, parents first.</summary>
    public List<(List<TKey> Path, TValue Value)> Flatten()
    {
        var entries = new List<(List<TKey>, TValue)>();
        Root.Flatten([], entries);
        return entries;
    }

    public IEnumerator<TreeNode<TKey, TValue>> GetEnumerator() => Root.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

public sealed class TreeNode<TKey, TValue>(TKey key, TValue value) : IEnumerable<TreeNode<TKey, TValue>>
    where TKey : notnull
{
    readonly Dictionary<TKey, TreeNode<TKey, TValue>> _children = [];

    public TKey Key => key;
    public TValue Value { get; set; } = value;
    public TreeNode<TKey, TValue>? Parent { get; private set; }
    public int Count => _children.Count;

    public TreeNode<TKey, TValue>? Get(TKey key) => _children.GetValueOrDefault(key);

    public TreeNode<TKey, TValue> Fetch(TKey key) => Get(key) ?? Add(key, default!);

    public TreeNode<TKey, TValue> Add(TKey key, TValue value) => Add(new(key, value));

    /// <summary>Reparents a node. Throws and leaves it in place if its key is taken.</summary>
    public TreeNode<TKey, TValue> Add(TreeNode<TKey, TValue> node)
    {
        _children.Add(node.Key, node);
        node.Parent?._children.Remove(node.Key);
        node.Parent = this;
        return node;
    }

    internal void Flatten(List<TKey> path, List<(List<TKey>, TValue)> into)
    {
        if (!EqualityComparer<TKey>.Default.Equals(Key, default))
            path = [.. path, Key];
        if (!EqualityComparer<TValue>.Default.Equals(Value, default))
            into.Add((path, Value));
        foreach (var child in _children.Values)
            child.Flatten(path, into);
    }

    public IEnumerator<TreeNode<TKey, TValue>> GetEnumerator() => _children.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
