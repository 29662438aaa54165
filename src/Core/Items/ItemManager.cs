using System.Diagnostics.CodeAnalysis;

namespace Core.Items;

/// <summary>The one way to ask what the player has, to grant and to spend. Knows who keeps each item; keeps nothing itself.</summary>
public sealed partial class ItemManager(EventDispatcher dispatcher)
{
    readonly List<IItemProvider> _providers = [];
    readonly Dictionary<ItemReference, IItemProvider> _mapping = [];

    public IReadOnlyList<IItemProvider> Providers => _providers;

    /// <summary>An item stays with the provider that named it first.</summary>
    public void Register(IItemProvider provider)
    {
        _providers.Add(provider);
        foreach (var item in provider.Items)
            _mapping.TryAdd(item, provider);
    }

    public void Unregister(IItemProvider provider)
    {
        _providers.Remove(provider);
        foreach (var item in provider.Items)
            if (_mapping.GetValueOrDefault(item) == provider)
                _mapping.Remove(item);
    }

    public bool IsRegistered(ItemReference item) => _mapping.ContainsKey(item);

    public T Get<T>(ItemReference item)
        where T : Pack, new() => ProviderOf(item).Get<T>(item);

    /// <summary>What is at hand and what is at stake together. Makes no packs: for those who ask in every frame.</summary>
    public int CountOf(ItemReference item)
    {
        var provider = ProviderOf(item);
        return ((ConsumableRecord)provider.Fetch(typeof(ConsumablePack), item)).Amount
            + ((TransientRecord)provider.Fetch(typeof(TransientPack), item)).Amount;
    }

    /// <summary>Whether the player has at least as much.</summary>
    public bool Has(IPack pack) =>
        IsRegistered(pack.Reference)
        && pack switch
        {
            ConsumablePack count => count.Amount <= Get<ConsumablePack>(pack.Reference).Amount,
            TransientPack count => count.Amount <= Get<TransientPack>(pack.Reference).Amount,
            UnlimitedPack time => time.Period <= Get<UnlimitedPack>(pack.Reference).Period,
            PermanentPack owned => Get<PermanentPack>(pack.Reference).Status.HasFlag(owned.Status),
            _ => false,
        };

    public bool Has(IEnumerable<IPack> packs) => packs.All(Has);

    /// <summary>Whether <see cref="Apply"/> would succeed.</summary>
    public bool Check(Transaction transaction) => Check(transaction.Packs, negate: false);

    /// <param name="negate">Whether the opposite could be applied.</param>
    public bool Check(IEnumerable<IPack> packs, bool negate) => packs.All(pack => Check(pack, negate));

    /// <inheritdoc cref="Check(IEnumerable{IPack}, bool)"/>
    public bool Check(IPack pack, bool negate) =>
        TryFind(pack.Reference, out var provider) && provider.Check(pack, negate);

    /// <summary>Applies every pack, or none and answers false.</summary>
    public bool Apply(Transaction transaction)
    {
        if (!Check(transaction))
            return false;
        if (!transaction.Empty)
            Process(transaction);
        return true;
    }

    /// <summary>Applies without a check. Whoever hears of a change may apply further transactions, which end inside this one.</summary>
    public void Process(Transaction transaction)
    {
        foreach (var pack in transaction.Packs)
        {
            var provider = ProviderOf(pack.Reference);
            if (pack.Empty)
                continue;
            var origin = Current(provider, pack);
            if (provider.Apply(pack))
                dispatcher.Dispatch(new ItemEvent(origin, Current(provider, pack)));
        }
        dispatcher.Dispatch(new TransactionEvent(transaction));
    }

    /// <summary>Whether changes of this item are reported.</summary>
    public bool Track(IPack pack) =>
        TryFind(pack.Reference, out var provider) && !provider.Untracked.Contains(pack.Reference);

    /// <summary>A name that people can read; none when the item is not known.</summary>
    public string? Transcribe(ItemReference item) => item.AssetName;

    /// <summary>Takes away as well as it gives, and tells nobody. False when nothing changed.</summary>
    public bool ForceSetStatus(ItemReference item, PermanentStatus status)
    {
        if (
            !TryFind(item, out var provider)
            || provider.Fetch(typeof(PermanentPack), item) is not PermanentRecord record
        )
            return false;
        if (record.Status == status)
            return false;
        record.Status = status;
        return true;
    }

    static IPack Current(IItemProvider provider, IPack like) =>
        provider.Fetch(like.GetType(), like.Reference).ToPack(like);

    [Inject]
    void Register(List<IItemProvider> providers) => providers.ForEach(Register);

    bool TryFind(ItemReference item, [NotNullWhen(true)] out IItemProvider? provider) =>
        _mapping.TryGetValue(item, out provider);

    IItemProvider ProviderOf(ItemReference item) =>
        TryFind(item, out var provider)
            ? provider
            : throw new KeyNotFoundException($"Nobody keeps the item {item.AssetName} {item}");
}
