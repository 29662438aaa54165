using Newtonsoft.Json;

namespace Core.Items;

/// <summary>What the player has of one item, in one kind of pack.</summary>
public abstract class ItemRecord : ProfileRecord, IMappedListEntry
{
    [JsonProperty("Reference", Order = -2)]
    public ItemReference Reference { get; init; } = ItemReference.None;

    public string Key => Reference.ToString();

    /// <summary>Whether a pack, or its opposite, may be applied.</summary>
    public abstract bool Check(IPack pack, bool negate);

    /// <summary>False when the pack is not meant for this record.</summary>
    public abstract bool Apply(IPack pack);

    public abstract IPack ToPack();

    /// <summary>To be compared with that pack: some records hold several things.</summary>
    public virtual IPack ToPack(IPack like) => ToPack();
}

/// <inheritdoc/>
public abstract class ItemRecord<TPack> : ItemRecord
    where TPack : class, IPack
{
    public sealed override bool Check(IPack pack, bool negate) => IsMine(pack) is { } mine && Allows(mine, negate);

    public sealed override bool Apply(IPack pack)
    {
        if (IsMine(pack) is not { } mine)
            return false;
        Add(mine);
        return true;
    }

    protected virtual bool Allows(TPack pack, bool negate) => true;

    protected abstract void Add(TPack pack);

    TPack? IsMine(IPack pack) => pack is TPack mine && mine.Reference == Reference ? mine : null;
}
