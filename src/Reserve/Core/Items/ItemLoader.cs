namespace Core.Items;

/// <summary>Holds the definition of an item from <see cref="Load"/> until it is disposed.</summary>
public sealed class ItemLoader(ItemReference? reference) : IDisposable
{
    ItemReference? _reference = reference;
    Item? _item;

    /// <summary>Loads the item. An unknown item leaves the loader empty.</summary>
    public Task<ItemLoader> Load(CancellationToken ct = default)
    {
        if (!ct.IsCancellationRequested)
            _item = _reference.TryLoad();
        return Task.FromResult(this);
    }

    public ItemLoader Get<T>(out T? item)
        where T : class
    {
        item = (T?)(object?)_item;
        return this;
    }

    public void Dispose()
    {
        _item = null;
        _reference = null;
    }
}
