namespace Core.Items;

/// <summary>A reference to an item.</summary>
public sealed class ItemReference(string? guid) : AssetReference<Item>(guid)
{
    public static ItemReference None { get; } = new("");
}
