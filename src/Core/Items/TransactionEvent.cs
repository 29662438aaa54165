namespace Core.Items;

/// <summary>Raised after every pack of a transaction has been applied.</summary>
public sealed class TransactionEvent(Transaction transaction) : Event(COMPLETE)
{
    public const string COMPLETE = "TransactionEvent.COMPLETE";

    public Transaction Transaction => transaction;
}
