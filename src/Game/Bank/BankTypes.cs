namespace Game.Bank;

/// <summary>The kind of a shop entry. Each shelf of the shop shows one kind.</summary>
public enum BankItemType
{
    Offer = 10,
    Bundle = 20,
    BundleFeature = 25,
    Advert = 30,
    Pack = 40,
    Moar = 100,
    PackFeature = 200,
}

/// <summary>The badge of an entry. The values cannot be combined.</summary>
public enum BankSale
{
    None = 0,
    Best = 1,
    Popular = 2,
    Sale = 4,
    Moar = 8,
}

/// <summary>Why the shop is opened.</summary>
public enum BankReason
{
    None = 0,
    User = 1,
    CoinsWidget = 2,
    NotEnoughResource = 3,
    Offer = 4,
}

/// <summary>The outcome of a purchase or of a whole visit. Lower is better.</summary>
public enum BankResult
{
    Success = 0,
    Failure = 100,
    Cancel = 500,
    Unknown = 1000,
}

/// <summary>A request to open the shop.</summary>
public readonly record struct BankParams(string Source, BankReason Reason, BankOption? Option = null);

/// <summary>The result of buying one entry.</summary>
/// <param name="Payload">The ID of the transaction or purchase that granted the goods.</param>
public sealed record BankPurchase(
    BankResult Result,
    string? Payload = null,
    PurchaseFailureReason? FailureReason = null,
    string? Platform = null
);
