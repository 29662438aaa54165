namespace Game.Economy.Offers;

/// <summary>Reports an offer's life: PRODUCE, then FULFILL or DESTROY, then DISPOSE.</summary>
public sealed class OfferEvent(string type, OfferModel offer) : Event(type)
{
    public const string AVAILABILITY_CHANGED = "OfferEvent.AVAILABILITY_CHANGED";
    public const string PRODUCE = "OfferEvent.PRODUCE";

    /// <summary>A product was bought.</summary>
    public const string SUCCESS = "OfferEvent.SUCCESS";

    /// <summary>An order was delivered while nobody was waiting for it.</summary>
    public const string RESTORED = "OfferEvent.RESTORED";

    public const string FULFILL = "OfferEvent.FULFILL";
    public const string DISPOSE = "OfferEvent.DISPOSE";

    /// <summary>The offer was stopped without being fulfilled.</summary>
    public const string DESTROY = "OfferEvent.DESTROY";

    public OfferModel Offer => offer;
}
