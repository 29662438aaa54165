using Engine.Graphics;
using Game.Badges;
using Game.Widgets;

namespace Game.Economy.Offers;

public class OfferWidgetModel(OfferModel offer, string key, int priority, string rootID)
    : UIModuleInjection(key, rootID, offer.ID, priority)
{
    public OfferModel Offer => offer;
}

/// <summary>A widget that knows when its subject appeared.</summary>
public interface IHudWidget
{
    /// <summary>In Unix seconds.</summary>
    long Timestamp { get; }
}

/// <summary>Shows an offer's emblem and countdown, and opens its window.</summary>
public class OfferWidget : WidgetModule<OfferWidgetModel>, IHudWidget
{
    public const string Source = "Widget";

    public OfferModel Offer => Injection.Offer;
    public virtual long Timestamp => Offer.Record.ProduceTimestamp;

    /// <summary>The face. It refuses clicks while a tutorial locks the interface.</summary>
    protected WidgetFace Face { get; } = new();

    protected BadgeView Badge { get; } = new() { Place = Place.Fill(0, 12, 6, 0) };

    /// <summary>The number of products that can be taken for nothing.</summary>
    protected virtual int GiftCount =>
        Offer.SegmentProducts.Count(product =>
            product is OfferProductPack { IsFree: true } && Offer.CanPurchase(product)
        );

    public void OnClick() => Offer.Display(Source);

    protected override Element Build()
    {
        Face.Clicked = OnClick;
        Face.Add(Badge);
        return Face;
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        var offer = Offer;
        var look = OfferLook.Of(offer);
        Face.Look = WidgetLook.Running;
        Face.Show(look.Tone, look.EmblemSprite);
        if (offer.HasCountdown)
            Face.SetCountdown(() => offer.SecondsLeft, CountdownChip.Format, "offer.ended");
        else
            Face.SetCaption(default);
        Badge.SetBadgeID(offer.ID);
        CountGifts();
        return Task.CompletedTask;
    }

    protected void CountGifts() => Face.SetBadge(GiftCount);

    [EventHandler(OfferEvent.SUCCESS)]
    void OnPurchase(OfferModel offer)
    {
        if (IsActive && offer == Offer)
            CountGifts();
    }
}

/// <summary>Puts the higher priority first and, among equals, the newer offer.</summary>
public sealed class OfferWidgetSorter : IComparer<UIModule>
{
    public int Compare(UIModule? x, UIModule? y) =>
        x == null || y == null ? 0
        : x.Order == y.Order && x is IHudWidget first && y is IHudWidget second
            ? second.Timestamp.CompareTo(first.Timestamp)
        : y.Order.CompareTo(x.Order);
}
