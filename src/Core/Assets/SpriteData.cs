using Engine.Graphics;

namespace Core.Assets;

/// <summary>One of the sprites of an item or the like, with its display scale.</summary>
public sealed class SpriteData(Sprite? sprite, string id = "", float scale = 1, bool setNativeSize = false)
{
    public string ID => id;
    public Sprite? Sprite { get; set; } = sprite;
    public float Scale => scale;
    public bool SetNativeSize => setNativeSize;

    public static implicit operator SpriteData(Sprite? sprite) => new(sprite);
}
