namespace Game.Bank;

/// <summary>A request to open or close the shop. The other two types are dispatched as signals.</summary>
public sealed class BankEvent(
    string type,
    string? source = null,
    BankReason reason = BankReason.None,
    BankOption? options = null
) : Event(type)
{
    public const string AVAILABILITY_CHANGED = "BankEvent.AVAILABILITY_CHANGED";
    public const string SHOW = "BankEvent.SHOW";

    /// <summary>The open shop must rebuild its entries.</summary>
    public const string REFRESH = "BankEvent.REFRESH";
    public const string HIDE = "BankEvent.HIDE";

    public string? Source => source;
    public BankReason Reason => reason;
    public BankOption? Options => options;
}
