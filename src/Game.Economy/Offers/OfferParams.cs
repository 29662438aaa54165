namespace Game.Economy.Offers;

/// <summary>What a feature adds when it registers an offer.</summary>
public class OfferParams
{
    public static OfferParams DEFAULT { get; } = new();
}
