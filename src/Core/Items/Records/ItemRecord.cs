using Newtonsoft.Json;

namespace Core.Items;

/// <summary>The saved balance of one item for one kind of pack.</summary>
public abstract class ItemRecord : ProfileRecord, IMappedListEntry
{
    [JsonProperty("Reference", Order = -2)]
    public ItemReference Reference { get; init; } = ItemReference.None;

    public string Key => Reference.ToString();

    /// <summary>Returns whether the pack, or its negation, can be applied.</summary>
    public abstract bool Check(IPack pack, bool negate);

    /// <summary>Applies the pack. Returns <c>false</c> if its kind or item does not match.</summary>
    public abstract bool Apply(IPack pack);

    public abstract IPack ToPack();

    /// <summary>Returns the part of the balance that is comparable with the given pack.</summary>
    public virtual IPack ToPack(IPack like) => ToPack();
}

/// <inheritdoc/>
public abstract class ItemRecord<TPack> : ItemRecord
    where TPack : class, IPack
{
    public sealed override bool Check(IPack pack, bool negate) => Match(pack) is { } typed && Allows(typed, negate);

    public sealed override bool Apply(IPack pack)
    {
        if (Match(pack) is not { } typed)
            return false;
        Add(typed);
        return true;
    }

    protected virtual bool Allows(TPack pack, bool negate) => true;

    protected abstract void Add(TPack pack);

    TPack? Match(IPack pack) => pack is TPack typed && typed.Reference == Reference ? typed : null;
}
