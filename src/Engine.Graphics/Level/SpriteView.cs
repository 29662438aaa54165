using System.Numerics;

namespace Engine.Graphics;

/// <summary>Draws a sprite centered on a level object.</summary>
public sealed class SpriteView(Sprite? sprite = null) : Component, IDrawn
{
    public Sprite? Sprite { get; set; } = sprite;
    public Color Tint { get; set; } = Color.White;

    /// <summary>The size in recipe units to nine-slice the sprite to, or <c>null</c> for its natural size.</summary>
    public Vector2? Stretched { get; set; }

    public void Draw(Painter painter)
    {
        if (Sprite == null || Tint.A == 0)
            return;
        if (Stretched is not { } size)
            painter.Draw(Sprite, -Sprite.Size / 2, Sprite.Size, Tint);
        else
        {
            painter.At = Matrix3x2.CreateTranslation(-size / 2) * painter.At;
            painter.DrawNineSlice(Sprite, size, Tint);
        }
    }
}
