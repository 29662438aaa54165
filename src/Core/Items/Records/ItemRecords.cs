namespace Core.Items;

interface IItemRecords
{
    ItemRecord? Find(ItemReference item);
    ItemRecord Fetch(ItemReference item);
    ItemRecord Create(ItemReference item);
}

/// <summary>The records of one kind, by the items' GUIDs.</summary>
sealed class ItemRecords<T> : Dictionary<string, T>, IItemRecords
    where T : ItemRecord, new()
{
    public T? Find(ItemReference item) => this.GetValueOrDefault(item.ToString());

    /// <summary>Returns the item's record, creating it if needed.</summary>
    public T Fetch(ItemReference item) => Find(item) ?? (T)Create(item);

    public ItemRecord Create(ItemReference item) => this[item.ToString()] = new T { Reference = item };

    ItemRecord? IItemRecords.Find(ItemReference item) => Find(item);

    ItemRecord IItemRecords.Fetch(ItemReference item) => Fetch(item);
}
