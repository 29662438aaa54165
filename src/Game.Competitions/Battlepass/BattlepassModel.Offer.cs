using Game.Bank;
using Game.Economy.Adverts;
using Game.Economy.Offers;
using Game.Economy.Purchasing;
using Game.Meta.LiveOps;

namespace Game.Competitions.Battlepass;

// The offer that sells the tiers. It is registered under the season's ID.
public partial class BattlepassModel
{
    [Inject]
    readonly OfferManager _offers = null!;

    [Inject]
    readonly AdvertItems _advertItems = null!;

    [Inject]
    readonly PurchaseCoordinator _purchases = null!;

    [Inject]
    readonly IProfileManager _profiles = null!;

    /// <summary>The offer of a season that is over. Its window may still be open.</summary>
    OfferModel? _endedOffer;

    bool IsBuyingTier => HoldsTier(_purchases.Current?.Product.Reward);

    OfferModel? RunningOffer => _offers.TryGet<OfferModel>(ID, out var offer) ? offer : null;

    /// <summary>Opens the offer's window, or returns <c>null</c> if nothing is on sale.</summary>
    public IUILifecycle? ShowOffer(string source) => RunningOffer?.Display(source);

    /// <summary>Closes the offer's window and returns it, or returns <c>null</c> if it is not open.</summary>
    public IUILifecycle? HideOffer()
    {
        if ((RunningOffer ?? _endedOffer)?.OpenWindow is not { } window)
            return null;
        Windows.Hide(window);
        Dispatcher.Dispatch(new SignalEvent(BankEvent.REFRESH));
        return window;
    }

    public bool HasPermanentNoAds() => Owns(_advertItems.NoAds);

    public bool HasUnlimitedNoAds() => ItemManager.UnlimitedSecondsOf(_advertItems.NoAds) > 0 || HasPermanentNoAds();

    protected bool Owns(ItemReference item) => ItemManager.Has(new PermanentPack(item, PermanentStatus.Acquired));

    protected virtual Task RegisterOffer(OfferManager offers) => offers.Register(ID, Table.OfferConfig);

    /// <summary>Called at every load of an active season, once its offer is on sale.</summary>
    protected virtual void OnOfferRegistered() { }

    async Task InitializeOffer()
    {
        if (!IsActive)
            return;
        await RegisterOffer(_offers);
        if (IsDisposed || !IsActive)
            return;
        Announce(Signals.Activated);
        OnOfferRegistered();
    }

    void CompleteOffer()
    {
        _endedOffer = RunningOffer;
        _offers.Fulfill(ID, OfferStatus.Timeout, "Complete");
        _offers.Unregister(ID);
    }

    /// <summary>
    /// Grants the tiers that are being paid for or still wait for their reward window, so that the season's end pays
    /// their rewards.
    /// </summary>
    async Task CollectPendingTiers()
    {
        await Loop.Until(() => !IsBuyingTier, DestroyToken);
        foreach (var pending in _profiles.Get<RewardProfile>().Records.ToList())
            if (HoldsTier(pending.Reward))
                RewardManager.Apply(new([pending.Reward], pending.Source ?? Source));
    }

    bool HoldsTier(Reward? reward) =>
        reward?.Packs.Any(pack => Config.Balance.PassItems.Contains(pack.Reference)) == true;

    /// <summary>
    /// Ends the offer of a season that ran out while the offer was not registered. It would otherwise be resumed, with
    /// its tiers sold out.
    /// </summary>
    void CloseEarlierOffers()
    {
        while (_offers.Profile.Get(Table.OfferConfig?.Reference, offer => !offer.IsFulfill) is { } open)
        {
            open.Status = OfferStatus.Timeout;
            open.FulfillTimestamp = Now;
        }
    }
}
