namespace Kernel.Level;

/// <summary>An object on a numbered layer. In a level with fog, only the top layers are visible.</summary>
internal interface ILayered
{
    int Layer { get; }
    bool IsOnField => true;
}

/// <summary>The ids of the objects on each layer, and the layers that the fog has revealed.</summary>
sealed class LevelLayers
{
    readonly Dictionary<int, List<int>> _idsByLayer = [];

    // Objects are removed from the layer they were added to even if they have moved, so that the fog can lift.
    readonly Dictionary<int, int> _layerById = [];
    readonly HashSet<int> _revealed = [];

    /// <summary>The highest layer. Removing objects does not lower it until <see cref="UpdateMax"/> is called.</summary>
    public int Max { get; private set; }

    public IReadOnlyList<int> this[int layer] => _idsByLayer.GetValueOrDefault(layer) ?? [];

    public bool Contains(int layer) => _idsByLayer.ContainsKey(layer);

    public void UpdateMax() => Max = _idsByLayer.Count > 0 ? _idsByLayer.Keys.Max() : 0;

    public bool TryReveal(int layer) => _revealed.Add(layer);

    public void Add(int id, int layer)
    {
        if (!_layerById.TryAdd(id, layer))
            return;
        _idsByLayer.TryAdd(layer, []);
        _idsByLayer[layer].Add(id);
        Max = Math.Max(Max, layer);
    }

    public void Remove(int id)
    {
        if (!_layerById.Remove(id, out var layer))
            return;
        _idsByLayer[layer].Remove(id);
        if (_idsByLayer[layer].Count == 0)
            _idsByLayer.Remove(layer);
    }
}
