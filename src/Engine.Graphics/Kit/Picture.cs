using System.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a sprite, keeping its aspect ratio. Without a width it has the sprite's size.</summary>
public sealed class Picture(Sprite? sprite = null, float width = 0) : Element, IDrawn
{
    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (HasObject)
                Object.InvalidateLayout();
        }
    } = sprite;

    public Color Tint { get; set; } = Color.White;

    /// <summary>Fixes the size to that of the current sprite.</summary>
    public void SetNativeSize() => FixedSize = Sprite?.Size;

    public void Draw(Painter painter)
    {
        if (Sprite == null)
            return;
        var size = Sprite.Size * Math.Min(Size.X / Sprite.Size.X, Size.Y / Sprite.Size.Y);
        painter.Draw(Sprite, (Size - size) / 2, size, Tint);
    }

    protected override Vector2 MeasureContent(float room) =>
        Sprite is not { Size: var size } ? Vector2.Zero
        : width > 0 ? size * (width / size.X)
        : size;
}
