using Engine.Graphics;

namespace Core.Items;

/// <summary>Something a player can own: a currency, a booster, lives, an avatar.</summary>
/// <param name="guid">The id used in saved games. It must never change.</param>
/// <param name="sprites">The sprite variants, by id.</param>
public sealed class Item(string guid, string name, Sprite? sprite, params IReadOnlyList<SpriteData> sprites)
{
    public ItemReference Reference { get; } = new(guid);
    public string Name => name;
    public Sprite? Sprite => sprite;

    /// <summary>Returns the sprite variant with this id, or the main sprite if there is none.</summary>
    public SpriteData GetSpriteData(string id)
    {
        if (sprites.FirstOrDefault(data => data.ID == id) is not { } found)
            return Sprite;
        found.Sprite ??= Sprite;
        return found;
    }

    public bool HasSpriteData(string id) => sprites.Any(data => data.ID == id);

    public static implicit operator ItemReference(Item item) => item.Reference;
}

public static class ItemExtensions
{
    /// <summary>Returns the item's main sprite, or <c>null</c> if the item does not exist.</summary>
    public static Sprite? LoadItemIcon(this ItemReference reference) => reference.TryLoad()?.Sprite;

    /// <summary>Returns the item's definition, or <c>null</c> if the item does not exist.</summary>
    public static Item? TryLoad(this ItemReference? reference) =>
        reference.IsReferenceExist<Item>() ? reference!.Load() : null;

    /// <inheritdoc cref="LoadItemIcon(ItemReference)"/>
    public static Sprite? LoadItemIcon(this IPack pack) => pack.Reference.LoadItemIcon();
}
