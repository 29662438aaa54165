namespace Game.Economy.Offers;

/// <summary>The outcome of buying a product of an offer.</summary>
/// <param name="Payload">The ID of the transaction or of the store's purchase.</param>
public sealed record OfferPurchase(OfferProduct Product, string? Payload, string Source, string Result)
{
    /// <summary>A purchase that arrived late. The inventory stores its reward.</summary>
    public const string INVENTORY = "inventory";

    public const string SUCCESS = "success",
        FAILURE = "failure",
        CANCEL = "cancel";

    public RewardModel? Reward { get; set; }
    public RewardModel? BonusReward { get; init; }
    public PurchaseFailureReason? FailureReason { get; init; }
    public string? Platform { get; init; }
    public bool IsSuccess => Result == SUCCESS;

    /// <summary>Whether showing and applying the reward has begun.</summary>
    internal bool IsApplied { get; set; }

    /// <summary>Creates a successful purchase. Its reward has a new ID, so that it can be pending twice.</summary>
    public static OfferPurchase Granted(
        OfferProduct product,
        string source,
        TransactionType type,
        string payload,
        string rewardSource = TransactionSource.OFFER
    ) => new(product, payload, source, SUCCESS) { Reward = CreateReward(product.Reward, type, payload, rewardSource) };

    /// <summary>Creates a grant of a configured reward under an ID of its own.</summary>
    public static RewardModel CreateReward(
        Reward? reward,
        TransactionType type,
        string payload,
        string source,
        TransactionContext? context = null
    )
    {
        var copy = (reward ?? new()).Clone();
        copy.ID = PayloadGenerator.Generate();
        return new(type, payload, copy, source, context);
    }
}
