using Game.Economy.Offers;
using Game.Items;
using Game.Widgets;

namespace Game.Economy.Adverts;

[Trigger]
static class TicketAdsTrigger
{
    public const string ShowNotice = "TicketAdsWidgetShowNotice";
}

/// <summary>The counter of advert tokens. A click offers more, or explains what they do.</summary>
sealed class TicketAdsWidget() : ItemWidgetWithNotice(AdvertItems.TokenItem, "ads.token.notice", "ads.token.empty")
{
    [Inject]
    readonly AdvertExperienceSettings _settings = null!;

    [Inject]
    readonly OfferManager _offers = null!;

    [Inject, ExperienceUpdateHandler(AdvertExperienceKey.KEY)]
    public void RefreshAvailability() => Object.IsActiveSelf = _settings.RewardedTokensEnabled;

    protected override void OnShowNotice()
    {
        if (!_offers.TryProduce(TicketAdsTrigger.ShowNotice))
            base.OnShowNotice();
    }
}

sealed class TicketAdsModule : UIModule
{
    protected override Element Build() => new Column { new TicketAdsWidget() };
}

/// <summary>Puts the token counter on the home screen once the player has a token.</summary>
sealed class TicketAdsWidgetProvider(ItemManager items, AdvertItems advertItems, IWidgetDisplayManager widgets)
    : IWidgetProvider
{
    public IEnumerable<UIModuleInjection> GetWidgets() =>
        [new(nameof(TicketAdsModule), HomeRoots.Top, nameof(TicketAdsWidget))];

    [EventHandler(GameStateEvent.CHANGE)]
    void OnStateChange(Type? currState)
    {
        if (currState != typeof(MetaState))
            return;
        if (items.CountOf(advertItems.Token) > 0)
            widgets.Register(this);
        else
            widgets.Unregister(this);
    }

    [EventHandler(ItemEvent.CHANGED)]
    void OnItemChanged(ItemEvent e)
    {
        if (e.Item == advertItems.Token && !e.Result.Empty)
            widgets.Register(this);
    }
}
