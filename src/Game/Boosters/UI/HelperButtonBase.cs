using Game.FeatureUnlock;

namespace Game.Boosters.UI;

/// <summary>A button that applies its booster, or buys it first. It is hidden where the booster is not offered.</summary>
public abstract class HelperButtonBase : BoosterFace
{
    [Inject]
    protected readonly HelpersManager HelpersManager = null!;

    [Inject]
    readonly ItemManager _items = null!;

    protected HelperButtonBase(ItemReference helperReference)
    {
        HelperReference = helperReference;
        Object.Add(new Anchor(helperReference.ToString()));
    }

    public enum State
    {
        Available = 0,

        /// <summary>A press buys the booster at once.</summary>
        Purchasable = 1,
        Locked = 2,
        Vip = 3,

        /// <summary>A press opens the window that sells the booster.</summary>
        Restock = 4,
        Free = 5,
    }

    public ItemReference HelperReference { get; }
    public State CurrentState { get; private set; }
    public bool IsValid => !string.IsNullOrEmpty(HelperReference.AssetGUID);

    /// <summary>The free state to show instead of the stock, if any.</summary>
    protected virtual State? FreeState => null;

    [Inject]
    [EventHandler(GameStateEvent.READY, priority: int.MaxValue), EventHandler(FeatureUnlockEvent.UNLOCKED)]
    public void UpdateState()
    {
        Object.IsActiveSelf = HelpersManager.TryGetAvailable(HelperReference, out var helper);
        CurrentState = helper == null ? State.Locked : Show(helper);
        States.State = CurrentState.ToString().ToLowerInvariant();
    }

    public virtual void OnClick()
    {
        if (CurrentState is State.Purchasable or State.Restock)
            BuyHelperProcess().Forget();
        else if (CurrentState != State.Locked)
            ApplyHelper();
        UpdateState();
    }

    public virtual void ApplyHelper()
    {
        if (HelpersManager.TryApplyHelper(HelperReference))
            Animator.Play(ACTIVATE_ANIM);
    }

    /// <summary>Buys the booster and applies it at once.</summary>
    public async Task BuyHelperProcess()
    {
        if (await HelpersManager.BuyHelperProcess(HelperReference) && !IsDestroyed)
            ApplyHelper();
    }

    protected override void Click() => OnClick();

    /// <summary>Returns whether a transaction can change what the button shows.</summary>
    protected virtual bool IsAffectedBy(Transaction transaction) =>
        transaction.Packs.Any(pack => pack.Reference == HelperReference);

    /// <summary>Called when all boosters of a transaction have landed on the button.</summary>
    protected abstract void OnArrived();

    /// <summary>Called for each booster that lands on the button.</summary>
    protected virtual void OnLanded() { }

    State Show(HelperConfig helper)
    {
        ShowIcon(HelperReference);
        if (!HelpersManager.IsHelperUnlocked(helper) && HelpersManager.TryGetHelperUnlockLevel(helper, out var level))
        {
            ShowUnlockLevel(level + 1);
            return State.Locked;
        }
        if (FreeState is { } free)
        {
            Amount = 1;
            return free;
        }
        Amount = _items.Get<ConsumablePack>(HelperReference).Amount;
        if (Amount > 0)
            return State.Available;
        ShowPrice(helper.Price);
        return HelpersManager.FastPurchase ? State.Purchasable : State.Restock;
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransactionComplete(Transaction transaction)
    {
        if (IsAffectedBy(transaction))
            ObserveAnimations(transaction.Context).Forget();
    }

    async Task ObserveAnimations(TransactionContext context)
    {
        await Task.WhenAll((context.GetAnimationSources(HelperReference) ?? []).Select(ObserveAnimation));
        if (!IsDestroyed)
            OnArrived();
    }

    async Task ObserveAnimation(Task flight)
    {
        await flight;
        OnLanded();
    }
}
