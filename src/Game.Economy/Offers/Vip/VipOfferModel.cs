using Game.Economy.Adverts;
using Game.Lives;
using Game.Vip;

namespace Game.Economy.Offers;

/// <summary>Sells the VIP status. It runs on while the basic status lasts, so that the player can upgrade.</summary>
sealed class VipOfferModel(
    VipOfferConfig config,
    OfferRecord record,
    OfferParams parameters,
    IVipManager vip,
    LivesConfig lives,
    AdvertItems adverts
) : OfferModel(config, record, parameters)
{
    readonly VipOfferData _data = record.GetData<VipOfferData>();

    /// <summary>The segment that was last brought up to date with the status.</summary>
    OfferSegment? _updated;

    public override bool IsPurchased => IsFulfill || vip.IsPremium;

    public bool HasPermanentNoAds() => ItemManager.Has(new PermanentPack(adverts.NoAds, PermanentStatus.Acquired));

    /// <summary>Returns whether the window lists a pack.</summary>
    public bool IsVisible(IPack? pack) =>
        Checker.Check(config.Visibilities.FirstOrDefault(entry => entry.ItemReference == pack?.Reference)?.Requirement);

    /// <summary>Shortens unlimited lives and freedom from adverts by the basic status that is left.</summary>
    public override OfferProduct PrepareProduct(OfferProduct product)
    {
        if (product is not OfferProductIAP sold)
            return product;
        var period = ItemManager.UnlimitedSecondsOf(vip.VipBasic);
        return SyncUnlimitedItem(SyncUnlimitedItem(sold, period, lives.Lives), period, adverts.NoAds);
    }

    /// <summary>While the status runs, ties the offer's end to it and counts the basic products as bought.</summary>
    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    public void TryUpdateOfferState()
    {
        if (!vip.IsActive)
            return;
        _data.Active = TimeMachine.NowUnixSeconds() + vip.VipPeriod + 1 - Record.ProduceTimestamp;
        if (_updated != Segment)
            MarkBasicProductsBought();
    }

    public override ProductLabel GetLabel(OfferProduct product) =>
        product.Reward?.Get<UnlimitedPack>(vip.VipPremium) != null
            ? new("vip.premium.name", "vip.premium.perks")
            : new("vip.basic.name", "vip.basic.perks");

    protected override void OnInitialize() => TryUpdateOfferState();

    protected override void OnApplyRewardProcessed()
    {
        if (!TryUpdateSegment())
            Fulfill(OfferStatus.Failure, "non_segment");
        if (!IsFulfill)
            TryUpdateOfferState();
    }

    protected override RewardScreenModel GetRewardScreen(OfferPurchase purchase)
    {
        var reward = purchase.Reward!;
        var isPremium = HasVipPack(reward, vip.VipPremium);
        var screen =
            isPremium || HasVipPack(reward, vip.VipBasic)
                ? config.GetRewardScreen(HasPermanentNoAds(), isPremium, reward)
                    ?? SimpleOfferRewardScreen.Default.GetModel(reward)
                : RewardScreenModel.For(reward);
        screen.Header = reward.Header ?? screen.Header;
        screen.Notice = reward.Notice ?? screen.Notice;
        screen.Footer = reward.Footer ?? screen.Footer;
        return screen;
    }

    static bool HasVipPack(RewardModel reward, ItemReference item) =>
        reward.Rewards.Any(part => part.Get<UnlimitedPack>(item) != null);

    static OfferProductIAP SyncUnlimitedItem(OfferProductIAP product, long vipPeriod, ItemReference item) =>
        product.Product.Reward.GetEntry<UnlimitedPack>(item) is { Pack: UnlimitedPack time } entry
            ? (OfferProductIAP)
                product.Replace(
                    entry,
                    new(new(new UnlimitedPack(item, Math.Max(0, time.Period - vipPeriod))), entry.View)
                )
            : product;

    void MarkBasicProductsBought()
    {
        _updated = Segment;
        foreach (var product in SegmentProducts)
            if (!IsProductPurchased(product) && product.Reward?.Get<UnlimitedPack>(vip.VipBasic) != null)
                Record.SavePurchase(product);
    }
}
