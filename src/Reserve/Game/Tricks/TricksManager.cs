using Game.Adverts;
using Game.Bank;
using Game.Items;

namespace Game.Tricks;

/// <summary>Runs one trick at a time, buying it first if the player has none.</summary>
public sealed class TricksManager(
    TricksConfig config,
    ItemManager items,
    ItemConfig itemConfig,
    EventDispatcher dispatcher
)
{
    [Inject]
    readonly List<ITrickHandler> _handlers = [];

    [Inject]
    readonly IBankManager _bank = null!;

    /// <summary>The running activation. One that was switched off may still complete after another has begun.</summary>
    Activation? _active;

    public int TricksUsedCount { get; private set; }

    public IEnumerable<TrickConfigData> GetAvailableTricks() => config.Tricks.Select(trick => trick.Data);

    public T? GetConfig<T>()
        where T : TrickConfigData => GetAvailableTricks().OfType<T>().FirstOrDefault();

    /// <summary>Activates the trick, or switches it off if it is the active one.</summary>
    public void UseTrick(TrickConfigData data)
    {
        if (_active is { Handler: var active })
        {
            if (active.GetType() == data.HandlerType)
                Deactivate(active);
            return;
        }
        if (_handlers.Find(handler => handler.GetType() == data.HandlerType) is not { } found)
        {
            Log.Error($"[TricksManager] No {data.HandlerType.Name} is bound");
            return;
        }
        var trick = config.Tricks.First(trick => trick.Data == data);
        if (CanConsumeTrick(data) || RefillTrick(data))
            ActivateTrick(found, trick).Forget();
        else if (!items.Has(data.Price))
            _bank.TryShowForShortfall($"buy_trick_{trick.Name.ToLowerInvariant()}").Forget();
    }

    public bool CanConsumeTrick(TrickConfigData data) => items.Check(new ConsumablePack(data.Item, 1), negate: true);

    /// <summary>Buys one item of the trick for its price.</summary>
    public bool RefillTrick(TrickConfigData data) =>
        items.BuyTrick(itemConfig, data.Price, new ConsumablePack(data.Item, 1), data.AnalyticSourceName)
        == ItemPurchaseResult.Bought;

    public void ConsumeTrick(TrickConfig trick) =>
        items.Apply(new(TransactionType.Game, new ConsumablePack(trick.Data.Item, -1), TransactionSource.LEVEL_USE));

    void Deactivate(ITrickHandler handler)
    {
        _active = null;
        handler.Deactivate();
        dispatcher.Dispatch(new TrickEvent(TrickEvent.DEACTIVATED, handler));
    }

    async Task ActivateTrick(ITrickHandler handler, TrickConfig trick)
    {
        var activation = new Activation(handler);
        _active = activation;
        try
        {
            dispatcher.Dispatch(new TrickEvent(TrickEvent.ACTIVATED, handler));
            if (!await handler.Activate())
                return;
            ConsumeTrick(trick);
            TricksUsedCount++;
            dispatcher.Dispatch(new TrickEvent(TrickEvent.USED, handler));
        }
        finally
        {
            if (_active == activation)
                _active = null;
            if (_active?.Handler != handler)
                dispatcher.Dispatch(new TrickEvent(TrickEvent.DEACTIVATED, handler));
        }
    }

    sealed class Activation(ITrickHandler handler)
    {
        public ITrickHandler Handler => handler;
    }
}

/// <summary>Gives a trick for an advert.</summary>
public sealed class TricksAdsManager(ItemManager items)
{
    public static Task<AdvertResult> ShowAdForTrick(IAdvertPlacement? placement) =>
        placement?.Watch() ?? Task.FromResult(AdvertResult.Failure);

    public bool TryPurchaseTrickForAds(TrickConfigData data) =>
        items.Apply(new(TransactionType.Advt, new ConsumablePack(data.Item, 1), TransactionSource.TRICK_PURCHASE));
}

public static class TricksInstaller
{
    /// <summary>Binds what a <see cref="TricksPanel"/> needs. The scene binds the handlers itself.</summary>
    public static void Install(DependencyContainer scene, TricksConfig config)
    {
        scene.Bind(config);
        scene.Bind<TricksManager>().Eager();
        scene.Bind<TricksAdsManager>().Eager();
    }
}
