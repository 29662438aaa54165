namespace Core.Items;

/// <summary>Raised when the balance of an item changes.</summary>
public sealed class ItemEvent(IPack origin, IPack result) : Event(CHANGED)
{
    public const string CHANGED = "ItemEvent.CHANGED";

    /// <summary>The balance before the change.</summary>
    public IPack Origin => origin;

    /// <summary>The balance after the change.</summary>
    public IPack Result => result;

    public ItemReference Item =>
        origin.Reference == result.Reference
            ? result.Reference
            : throw new ArgumentException($"Item references do not match: {origin} vs {result}");
}
