namespace Game.Economy.Purchasing;

public enum PurchaseStatus
{
    Success = 0,
    Failure = 1,

    /// <summary>The player or the caller stopped waiting. The purchase may still arrive later.</summary>
    Timeout = 2,
}

/// <summary>How a purchase ended for its caller.</summary>
public sealed record PurchaseResult(
    Purchase Purchase,
    PurchaseStatus Status,
    PurchaseFailureReason Reason = PurchaseFailureReason.Unknown
)
{
    /// <summary>The paid reward, which is already stored as pending. <c>null</c> unless the purchase succeeded.</summary>
    public RewardModel? Reward { get; init; }

    /// <summary>The web store's bonus, which is already stored as pending, or <c>null</c>.</summary>
    public RewardModel? Bonus { get; init; }

    internal static PurchaseResult Unavailable(Purchase purchase) =>
        new(purchase, PurchaseStatus.Failure, PurchaseFailureReason.PurchasingUnavailable);
}

/// <summary>A failure reason as text, for reasons that no store reports.</summary>
public readonly record struct PurchaseFailReason(string Reason)
{
    public static PurchaseFailReason ManagerNotInitialized => nameof(ManagerNotInitialized);
    public static PurchaseFailReason StoreNotInitialized => nameof(StoreNotInitialized);
    public static PurchaseFailReason StoreRequest => nameof(StoreRequest);
    public static PurchaseFailReason PurchasingInProgress => nameof(PurchasingInProgress);
    public static PurchaseFailReason UnknownProduct => nameof(UnknownProduct);
    public static PurchaseFailReason Unknown => nameof(Unknown);
    public static PurchaseFailReason NotImplementedStatus => nameof(NotImplementedStatus);
    public static PurchaseFailReason InvalidPurchase => nameof(InvalidPurchase);
    public static PurchaseFailReason UserCancelled => nameof(UserCancelled);
    public static PurchaseFailReason InternetNotReachable => nameof(InternetNotReachable);

    public bool IsCancelled => this == UserCancelled;

    public static implicit operator PurchaseFailReason(string reason) => new(reason);

    public static implicit operator PurchaseFailReason(PurchaseFailureReason reason) => new(reason.ToString());

    public static implicit operator string(PurchaseFailReason reason) => reason.Reason;

    public override string ToString() => Reason;
}
