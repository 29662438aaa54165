namespace Core.Items;

/// <summary>Names an item: a currency, a booster, an avatar.</summary>
public sealed class ItemReference(string? guid) : AssetReference<Item>(guid)
{
    public static ItemReference None { get; } = new("");
}
