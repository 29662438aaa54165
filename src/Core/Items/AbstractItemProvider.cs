namespace Core.Items;

/// <summary>Stores item balances in a profile record and registers the rechargeable items.</summary>
public abstract class AbstractItemProvider : IItemProvider, IDisposable
{
    [Inject]
    protected IProfileManager ProfileManager { get; private set; } = null!;

    [Inject]
    protected RechargeManager RechargeManager { get; private set; } = null!;

    public virtual string Name => GetType().Name;
    public abstract IEnumerable<ItemReference> Items { get; }
    public virtual IEnumerable<ItemReference> Consumable => [];
    public virtual IEnumerable<ItemReference> Unlimited => [];
    public virtual IEnumerable<ItemReference> Permanent => [];
    public virtual IEnumerable<ItemReference> Untracked => [];

    protected virtual IEnumerable<RechargeableConfig> Rechargeables => [];

    /// <summary>The record with the balances. Do not cache it: the profile can be replaced.</summary>
    protected virtual ItemProfile Profile => ProfileManager.Get<ItemProfile>();

    public T Get<T>(ItemReference item)
        where T : Pack, new() =>
        typeof(T) == typeof(RechargedPack) ? (T)Fetch(typeof(T), item).ToPack() : Profile.Get<T>(item);

    public bool Check(IPack pack, bool negate) => Fetch(pack.GetType(), pack.Reference).Check(pack, negate);

    public bool Apply(IPack pack) => Fetch(pack.GetType(), pack.Reference).Apply(pack);

    public ItemRecord? Find(Type kind, ItemReference item) =>
        kind == typeof(RechargedPack) ? Fetch(kind, item) : Profile.Get(kind, item);

    public ItemRecord Fetch(Type kind, ItemReference item) =>
        kind == typeof(RechargedPack) ? ProfileManager.Get<RechargeableProfile>().Get(item) : Profile.Fetch(kind, item);

    public void Dispose() => RechargeManager.Unregister(Rechargeables);

    [EventHandler(ProfileEventSignal.LOADED)]
    void Initialize() => RechargeManager.Register(Rechargeables);
}
