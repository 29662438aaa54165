namespace Core.Items;

/// <summary>The category under which a transaction is reported.</summary>
public enum TransactionType
{
    /// <summary>Ordinary play.</summary>
    Game = 0,
    Free = 1,
    Paid = 2,
    Advt = 3,
    Soft = 4,
    Hard = 5,

    /// <summary>Bookkeeping that is not reported.</summary>
    Void = 6,
}
