namespace Core.Items;

/// <summary>Recharges items over time.</summary>
public sealed class RechargeManager(DependencyContainer container) : ITick
{
    readonly Dictionary<ItemReference, Rechargeable> _rechargeables = [];
    Rechargeable[] _ticking = [];

    /// <summary>Returns the item's recharge state, or <c>null</c> if it does not recharge.</summary>
    public Rechargeable? Get(ItemReference item) => _rechargeables.GetValueOrDefault(item);

    public void Register(IEnumerable<RechargeableConfig> configs)
    {
        foreach (var config in configs)
            Register(config);
    }

    public void Register(RechargeableConfig config)
    {
        if (!_rechargeables.TryGetValue(config.Item, out var known))
        {
            _rechargeables[config.Item] = container.Create<Rechargeable>(config);
            _ticking = [.. _rechargeables.Values];
        }
        else if (known.Source != config)
            Log.Error($"[RechargeManager] Rechargeable for {config.Item} already exists!");
    }

    public void Unregister(IEnumerable<RechargeableConfig> configs)
    {
        foreach (var config in configs)
            Unregister(config);
    }

    public void Unregister(RechargeableConfig config)
    {
        if (_rechargeables.Remove(config.Item))
            _ticking = [.. _rechargeables.Values];
    }

    public void Tick(float dt)
    {
        foreach (var rechargeable in _ticking)
            rechargeable.Tick();
    }

    [EventHandler(ItemEvent.CHANGED)]
    void OnItemChange(IPack origin, IPack result) => Get(result.Reference)?.OnItemChange(origin, result);
}
