using Game.Badges;
using Game.Economy.Bank;

namespace Game.Economy.Offers;

/// <summary>Lists the products of running offers in the shop, sells them, and lights the shop's badge for new ones.</summary>
sealed class BankOfferProcessor(
    OfferManager offers,
    OfferTracker tracker,
    RequirementChecker checker,
    BadgeDisplayManager badges,
    EventDispatcher dispatcher
) : IBankProcessor
{
    public const string Source = "Bank";

    public IReadOnlyList<IBankItemModel> Generate(IReadOnlyList<IBankItem> items)
    {
        var entries = offers.Models.SelectMany(EntriesOf).Where(entry => entry.IsActive()).ToList();
        foreach (var entry in entries)
            tracker.Track("offer_display", entry.OfferModel, Source);
        return entries;
    }

    public bool CanProcess(IBankItemModel model) => model is BankItemModelOffer;

    public async Task<BankPurchase> Process(IBankItemModel model, string segment, string source)
    {
        if (model is not BankItemModelOffer { OfferModel: var offer } entry || !offer.CanPurchase(entry.OfferProduct))
            return new(BankResult.Failure);
        var purchase = await offer.Purchase(entry.OfferProduct, Source);
        if (!purchase.IsSuccess)
            return new(BankResult.Failure);
        if (entry.Item.RefreshOnFulfill && offer.IsFulfill)
            dispatcher.Dispatch(new SignalEvent(BankEvent.REFRESH));
        await offer.ApplyReward(purchase, silent: false);
        dispatcher.Dispatch(new SignalEvent(BankEvent.REFRESH));
        return new(BankResult.Success, purchase.Payload, Platform: purchase.Platform);
    }

    static bool IsActive(OfferModel offer) => !offer.IsFulfill && !offer.IsPurchased;

    BankPromotionVisual? PromotionOf(OfferModel offer) =>
        offer.Config.Visual.GetComponent<BankPromotionVisual>() is { } visual
        && checker.Check(visual.PromoteRequirements)
            ? visual
            : null;

    IEnumerable<BankItemModelOffer> EntriesOf(OfferModel offer) =>
        from item in (IsActive(offer) ? PromotionOf(offer)?.Items : null) ?? []
        let product = offer.SegmentProducts.FirstOrDefault(sold =>
            OfferProduct.GetBaseID(sold.ID) == OfferProduct.GetBaseID(item.ProductID)
        )
        where product != null
        select new BankItemModelOffer(offer, item, product);

    [EventHandler(OfferEvent.PRODUCE)]
    void RaiseBadges(OfferModel offer)
    {
        if (offer.Record.SeenInBank || PromotionOf(offer) == null || !IsActive(offer))
            return;
        var unseen = EntriesOf(offer)
            .Where(entry => entry.Type == BankItemType.Bundle && !offer.IsProductPurchased(entry.OfferProduct))
            .ToList();
        foreach (var entry in unseen)
            badges.Notify(entry.ID, BankSwitchButton.BadgeID, entry.ID);
        offer.Record.SeenInBank = unseen.Count == 0;
    }

    [EventHandler(OfferEvent.FULFILL), EventHandler(OfferEvent.DESTROY)]
    void ClearBadges(OfferModel offer)
    {
        foreach (var item in offer.Config.Visual.GetComponent<BankPromotionVisual>()?.Items ?? [])
            badges.ClearNotify(item.ID, BankSwitchButton.BadgeID, item.ID);
    }

    /// <summary>An order that the store delayed can arrive while the shop still lists its product.</summary>
    [EventHandler(OfferEvent.RESTORED)]
    void RefreshShop() => dispatcher.Dispatch(new SignalEvent(BankEvent.REFRESH));

    [EventHandler(WindowEvent.HIDE_COMPLETION)]
    void OnWindowHidden(WindowEvent e)
    {
        if (e.Model is not IBankLifecycle)
            return;
        foreach (var offer in offers.Models.Where(offer => offer.Record.SeenInBank))
            ClearBadges(offer);
    }
}
