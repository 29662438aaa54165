namespace Core.Items;

/// <summary>The player has more or less of an item than before.</summary>
public sealed class ItemEvent(IPack origin, IPack result) : Event(CHANGED)
{
    public const string CHANGED = "ItemEvent.CHANGED";

    /// <summary>What it was.</summary>
    public IPack Origin => origin;

    /// <summary>What it is.</summary>
    public IPack Result => result;

    public ItemReference Item =>
        origin.Reference == result.Reference
            ? result.Reference
            : throw new ArgumentException($"Item references do not match: {origin} vs {result}");
}

/// <summary>Every pack of a transaction is applied.</summary>
public sealed class TransactionEvent(Transaction transaction) : Event(COMPLETE)
{
    public const string COMPLETE = "TransactionEvent.COMPLETE";

    public Transaction Transaction => transaction;
}
