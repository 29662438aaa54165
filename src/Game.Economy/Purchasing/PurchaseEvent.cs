namespace Game.Economy.Purchasing;

public sealed class PurchaseEvent(string type, Purchase? purchase = null) : Event(type)
{
    public const string START = "PurchaseEvent.START";
    public const string SUCCESS = "PurchaseEvent.SUCCESS";
    public const string FAILURE = "PurchaseEvent.FAILURE";

    /// <summary>The store knows its products and prices. Carries no purchase.</summary>
    public const string READY = "PurchaseEvent.READY";

    /// <summary>The player became allowed or forbidden to buy. Carries no purchase.</summary>
    public const string AVAILABILITY_CHANGED = "PurchaseEvent.AVAILABILITY_CHANGED";

    public Purchase? Purchase => purchase;
}
