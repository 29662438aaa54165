namespace Core.Items;

/// <summary>Keeps the balances of some items. A kind is the class of a pack.</summary>
public interface IItemProvider
{
    IEnumerable<ItemReference> Items { get; }

    /// <summary>Those that testers may change as counts.</summary>
    IEnumerable<ItemReference> Consumable { get; }

    /// <summary>Those that testers may grant for a time.</summary>
    IEnumerable<ItemReference> Unlimited { get; }

    /// <summary>Those that testers may own or not.</summary>
    IEnumerable<ItemReference> Permanent { get; }

    /// <summary>Those whose changes nobody wants reported.</summary>
    IEnumerable<ItemReference> Untracked { get; }

    T Get<T>(ItemReference item)
        where T : Pack, new();
    bool Check(IPack pack, bool negate);
    bool Apply(IPack pack);

    /// <summary>The record itself, made when there is none.</summary>
    ItemRecord Fetch(Type kind, ItemReference item);
}
