using Game.Economy.Offers;
using Game.Items;
using Game.Meta.LiveOps;

namespace Month;

/// <summary>Adds up the transactions of every item over all starts of the game, and compares the balances with them.</summary>
sealed class Ledger(Diary diary)
{
    static readonly Type[] Kinds =
    [
        typeof(ConsumablePack),
        typeof(TransientPack),
        typeof(UnlimitedPack),
        typeof(PermanentPack),
    ];

    static readonly ItemReference[] Boosters = [GameItems.MoreBelt, GameItems.Storage, GameItems.Wand];

    readonly Dictionary<Account, long> _sums = [];
    readonly List<(RechargedPack Pack, long End)> _boosts = [];

    /// <summary>Not yet in the sums, because an event can pay before its manager lists it.</summary>
    readonly List<(IItemProvider Provider, IPack Pack, long Time)> _entries = [];

    /// <summary>The accounts that were not seen since another saved game may have been chosen, such as an event's that starts later.</summary>
    readonly HashSet<Account> _stale = [];

    DependencyContainer _project = null!;
    bool _mayHaveEmptied,
        _areBoostsStale;

    /// <summary>While set, nothing is noted. What a killed game still pays as it is torn down is never saved.</summary>
    public bool IsClosed { get; set; }

    /// <summary>Whether the next check accepts the balances, because the player may have chosen another saved game.</summary>
    public bool TrustsBalances { get; set; }

    /// <summary>Whether there were transactions since the last check.</summary>
    public bool HasNews => _entries.Count > 0;

    ItemManager Items => _project.Get<ItemManager>();

    public void Install(DependencyContainer project)
    {
        _project = project;
        IsClosed = false;
        project.Bind(this).Eager();
    }

    /// <summary>Complains of each balance that differs from its transactions. Call it between frames.</summary>
    public void Check()
    {
        var owners = Owners();
        Post(owners);
        if (TrustsBalances)
        {
            _stale.UnionWith(_sums.Keys);
            _areBoostsStale = true;
        }
        foreach (var (provider, owner) in owners)
        foreach (var item in provider.Items.Where(item => ProviderOf(item) == provider))
        {
            foreach (var kind in Kinds)
                Compare(new(owner, item, kind), provider.Fetch(kind, item));
            if (_project.Get<RechargeManager>().Get(item) != null)
                CompareBoosts((RechargeableRecord)provider.Fetch(typeof(RechargedPack), item));
        }
        _mayHaveEmptied = false;
    }

    /// <summary>Returns whether an item is the player's for good, and not the points of one run of an event or offer.</summary>
    public bool IsLasting(ItemReference item) =>
        ProviderOf(item) is { } provider && Owners().GetValueOrDefault(provider) == "";

    static long ValueOf(ItemRecord record) =>
        record switch
        {
            UnlimitedRecord unlimited => unlimited.Timestamp,
            PermanentRecord permanent => permanent.Status.HasFlag(PermanentStatus.Acquired) ? 1 : 0,
            _ => ((CountPack)record.ToPack()).Amount,
        };

    IItemProvider? ProviderOf(ItemReference item) => Items.Providers.FirstOrDefault(one => one.Items.Contains(item));

    /// <summary>Names the run whose items each provider keeps. The name is empty for the items that last.</summary>
    Dictionary<IItemProvider, string> Owners()
    {
        var owners = Items
            .Providers.Where(provider =>
                provider is not LiveEventItemProvider && provider.GetType().DeclaringType != typeof(ItemOfferModel)
            )
            .ToDictionary(provider => provider, _ => "");
        foreach (var controller in _project.All<FeatureManager>().SelectMany(manager => manager.Controllers))
            if (controller.Model is LiveEventModel { ItemProvider: { } provider } run)
                owners[provider] = $"{run.Campaign.ID} run {run.Record.Number}";
        foreach (var offer in _project.Get<OfferManager>().Models.OfType<ItemOfferModel>())
            if (offer is { ItemProvider: { } provider, IsFulfill: false })
                owners[provider] = $"{offer.Campaign} {offer.ID}".Trim();
        return owners;
    }

    void Post(Dictionary<IItemProvider, string> owners)
    {
        foreach (var (provider, pack, time) in _entries)
        {
            if (!owners.TryGetValue(provider, out var owner))
                continue;
            var account = new Account(owner, pack.Reference, pack.GetType());
            var sum = _sums.GetValueOrDefault(account);
            if (pack is RechargedPack boost)
                _boosts.Add((boost, time + boost.Period));
            else
                _sums[account] = pack switch
                {
                    UnlimitedPack unlimited => Math.Max(sum, time) + unlimited.Period,
                    PermanentPack permanent => permanent.Status.HasFlag(PermanentStatus.Acquired) ? 1 : sum,
                    _ => sum + ((CountPack)pack).Amount,
                };
        }
        _entries.Clear();
    }

    Dictionary<string, int>? SumsOf(ItemReference item) =>
        item == GameItems.Coins ? diary.Earnings
        : Boosters.Contains(item) ? diary.Boosters
        : null;

    void Compare(Account account, ItemRecord record)
    {
        var (value, sum) = (ValueOf(record), _sums.GetValueOrDefault(account));
        var isStale = _stale.Remove(account);
        if (value == sum)
            return;
        if (!TrustsBalances && !isStale && !(value < sum && IsTakenQuietly(account)))
            diary.Complain($"{account} is {value}, but its transactions add up to {sum}");
        _sums[account] = value;
    }

    /// <summary>A spin empties the wheel's meter, a purchase the piggy bank, and the end of VIP takes its frame back.</summary>
    bool IsTakenQuietly(Account account) =>
        _mayHaveEmptied && (account.Owner.StartsWith("LuckyWheel") || account.Owner.StartsWith("PiggyBank"))
        || account.Item == _project.Get<Game.Vip.VipItemConfig>().VipFrame
            && !_project.Get<Game.Vip.VipManager>().IsActive;

    void CompareBoosts(RechargeableRecord record)
    {
        _boosts.RemoveAll(boost => boost.End <= TimeMachine.NowUnixSeconds());
        // The ends of another saved game's boosts are unknown, so they are trusted until none is left.
        if (_areBoostsStale)
        {
            _boosts.Clear();
            _areBoostsStale = record.GetCapacityIncrease() != 0 || record.GetIntervalDecrease() != 0;
            return;
        }
        Compare(RechargeType.Capacity, record.GetCapacityIncrease());
        Compare(RechargeType.Interval, record.GetIntervalDecrease());

        void Compare(RechargeType type, int value)
        {
            var sum = _boosts.Sum(boost =>
                boost.Pack.Reference == record.Reference && boost.Pack.Type == type ? boost.Pack.Amount : 0
            );
            if (value != sum)
                diary.Complain(
                    $"The {type} boost of {record.Reference.AssetName} is {value}, but its transactions add up to {sum}"
                );
        }
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        if (IsClosed)
            return;
        foreach (var pack in transaction.Packs.Where(pack => !pack.Empty))
        {
            if (ProviderOf(pack.Reference) is { } provider)
                _entries.Add((provider, pack, TimeMachine.NowUnixSeconds()));
            if (pack is not ConsumablePack goods || SumsOf(pack.Reference) is not { } sums)
                continue;
            var source = goods.Amount < 0 ? $"for {transaction.Source}" : transaction.Source;
            sums[source] = sums.GetValueOrDefault(source) + goods.Amount;
        }
    }

    [EventHandler(LuckyWheelEvent.UPDATED), EventHandler(OfferEvent.SUCCESS), EventHandler(OfferEvent.RESTORED)]
    void OnEmptied() => _mayHaveEmptied = true;

    readonly record struct Account(string Owner, ItemReference Item, Type Kind)
    {
        public override string ToString() => $"{Owner} {Item.AssetName} ({Kind.Name})".Trim();
    }
}
