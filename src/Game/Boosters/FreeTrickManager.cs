using Game.Ports;
using Game.Quests;
using Game.TemporaryTricks;
using Game.Vip;

namespace Game.Boosters;

/// <summary>Why a booster is free.</summary>
public enum FreeTrickState
{
    /// <summary>It is not free.</summary>
    Default = 0,
    BattlePass = 1,
    Vip = 2,

    /// <summary>Its unlimited period is running.</summary>
    Free = 3,
}

/// <summary>Makes each booster free once per level scene for a player who has earned that.</summary>
public sealed class FreeTrickManager(ITemporaryTricksManager temporaryTricks, IQuestTaskDispatcher quests)
    : IGameplayReadyHandler
{
    readonly HashSet<ItemReference> _usedFreeTricks = [];

    [Inject]
    readonly IVipManager _vip = null!;

    [Inject]
    readonly IBattlepassGlobalManager _battlepass = null!;
    FreeTrickState _state;

    public bool IsFreeTrickAvailable(ItemReference item) => GetTrickState(item) != FreeTrickState.Default;

    public FreeTrickState GetTrickState(ItemReference item)
    {
        RefreshCommonState();
        if (_usedFreeTricks.Contains(item))
            return FreeTrickState.Default;
        return _state == FreeTrickState.Default && temporaryTricks.IsAvailableTrick(item)
            ? FreeTrickState.Free
            : _state;
    }

    /// <summary>Uses up the booster's free use. Quests count it as a spent item.</summary>
    public bool TryApplyFreeTrick(ItemReference item)
    {
        if (!IsFreeTrickAvailable(item))
            return false;
        quests.DispatchResult(new DailyQuestSpendItemTaskResult(new ConsumablePack(item, -1)));
        _usedFreeTricks.Add(item);
        return true;
    }

    /// <summary>Picks up a new VIP status or battle pass. One that runs out lasts until the scene is left.</summary>
    [EventHandler(TransactionEvent.COMPLETE)]
    public void RefreshCommonState()
    {
        if (_vip.IsPremium || _battlepass.IsFullActivated)
            _state = FreeTrickState.Vip;
    }

    void IGameplayReadyHandler.OnGameplayReady(GameParams? gameParams) => CollectActiveTricks();

    [Inject]
    void CollectActiveTricks() => temporaryTricks.CollectActiveTricks();
}
