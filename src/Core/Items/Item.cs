using Engine.Graphics;

namespace Core.Items;

/// <summary>Everything a player can own is an item: a currency, a booster, lives, an avatar.</summary>
/// <param name="guid">Stands in every saved game. It never changes.</param>
/// <param name="sprites">Other pictures of it, by their ids.</param>
public sealed class Item(string guid, string name, Sprite? sprite, params IReadOnlyList<SpriteData> sprites)
{
    public ItemReference Reference { get; } = new(guid);
    public string Name => name;
    public Sprite? Sprite => sprite;

    /// <summary>The picture with this id. The main one stands in for a picture that is missing.</summary>
    public SpriteData GetSpriteData(string id)
    {
        if (sprites.FirstOrDefault(data => data.ID == id) is not { } found)
            return Sprite;
        found.Sprite ??= Sprite;
        return found;
    }

    public static implicit operator ItemReference(Item item) => item.Reference;
}

public static class ItemExtensions
{
    /// <summary>None when the game has no such item.</summary>
    public static Sprite? LoadItemIcon(this ItemReference reference) =>
        reference.IsReferenceExist<Item>() ? reference.Load().Sprite : null;

    /// <inheritdoc cref="LoadItemIcon(ItemReference)"/>
    public static Sprite? LoadItemIcon(this IPack pack) => pack.Reference.LoadItemIcon();
}
