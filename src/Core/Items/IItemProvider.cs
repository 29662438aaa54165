namespace Core.Items;

/// <summary>Stores the balances of a set of items. A "kind" is the type of a pack.</summary>
public interface IItemProvider
{
    /// <summary>The name by which the debug controls offer the provider.</summary>
    string Name { get; }

    IEnumerable<ItemReference> Items { get; }

    /// <summary>The items whose count the debug controls can change.</summary>
    IEnumerable<ItemReference> Consumable { get; }

    /// <summary>The items for which the debug controls can grant unlimited time.</summary>
    IEnumerable<ItemReference> Unlimited { get; }

    /// <summary>The items whose ownership the debug controls can change.</summary>
    IEnumerable<ItemReference> Permanent { get; }

    /// <summary>The items whose changes are not reported to analytics.</summary>
    IEnumerable<ItemReference> Untracked { get; }

    T Get<T>(ItemReference item)
        where T : Pack, new();
    IPack Get(Type kind, ItemReference item) => Fetch(kind, item).ToPack();
    bool Check(IPack pack, bool negate);
    bool Apply(IPack pack);

    /// <summary>Returns the item's record, or <c>null</c> if the player never had any.</summary>
    ItemRecord? Find(Type kind, ItemReference item);

    /// <summary>Returns the item's record, creating it if needed.</summary>
    ItemRecord Fetch(Type kind, ItemReference item);
}
