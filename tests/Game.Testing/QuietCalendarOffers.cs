using Game.Economy.Offers;
using Game.Services.BuiltIn;

namespace Game.Testing;

/// <summary>Stops the offer campaigns of the shipped calendar. Those of a test's own calendar run.</summary>
sealed class QuietCalendarOffers(OfferManager offers, CampaignLibrary library, Content content)
{
    [EventHandler(OfferEvent.PRODUCE, priority: int.MaxValue)]
    void OnProduce(OfferModel offer)
    {
        var isShipped = library.CalendarPath == content.PathOfConfig<Calendar>();
        if (isShipped && offer.Params is LoadableOfferParams { LCModel: LoadableOfferModel campaign })
            offers.Unregister(campaign.ID);
    }
}
