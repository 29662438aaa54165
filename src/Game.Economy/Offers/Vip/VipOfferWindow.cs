using Engine.Graphics;
using Game.Vip;

namespace Game.Economy.Offers;

/// <summary>Lists the tiers with what each brings. The offer itself shortens a product when it is bought.</summary>
sealed class VipOfferWindow : OfferWindow
{
    [Inject]
    readonly IVipManager _vip = null!;

    protected override UIContainer Build()
    {
        Products = new OfferProductListView(nameof(VipOfferProductView));
        return BuildFrame(0.9f, Products);
    }

    protected override void OnUpdateState()
    {
        if (_vip.IsActive)
            Description.Show("offer.vip.active");
    }
}

sealed class VipOfferProductView : OfferProductWideView
{
    [Inject]
    readonly IVipManager _vip = null!;

    bool IsPremium => Model.Reward?.Get<UnlimitedPack>(_vip.VipPremium) != null;

    protected override string Title => IsPremium ? "vip.premium.name" : "vip.basic.name";
    protected override string Text => IsPremium ? "vip.premium.perks" : "vip.basic.perks";
    protected override Tone Tone => IsPremium ? Toy.Lilac : Toy.Azure;

    /// <summary>Shows the goods as they would be paid now.</summary>
    protected override void OnOfferModelSet()
    {
        base.OnOfferModelSet();
        if (OfferModel is not VipOfferModel offer || offer.IsProductPurchased(Model))
            return;
        var entries = offer.PrepareProduct(Model).Reward?.Entries ?? [];
        Rewards!
            .Spawn([
                .. entries.Where(entry =>
                    entry is { Pack.Empty: false, View: not { Hidden: true } } && offer.IsVisible(entry.Pack)
                ),
            ])
            .Forget();
    }
}
