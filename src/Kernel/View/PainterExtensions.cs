using System.Numerics;
using Engine.Graphics;

namespace Kernel.View;

public static class PainterExtensions
{
    /// <summary>Draws a sprite centered on the origin.</summary>
    public static void Draw(this Painter painter, Sprite sprite, float alpha = 1)
    {
        if (alpha > 0)
            painter.Draw(sprite, -sprite.Size / 2, sprite.Size, Color.White.Fade(alpha));
    }

    /// <summary>
    /// Cross-fades two sprites. The second is drawn opaque underneath, so that the background never shows through.
    /// </summary>
    public static void Fade(this Painter painter, Sprite open, Sprite resting, float fade)
    {
        if (fade > 0)
            painter.Draw(resting);
        painter.Draw(open, 1 - fade);
    }

    public static void Turn(this Painter painter, float degrees) =>
        painter.At = Matrix3x2.CreateRotation(-degrees * MathF.PI / 180) * painter.At;

    public static void Move(this Painter painter, Vector2 offset) =>
        painter.At = Matrix3x2.CreateTranslation(offset) * painter.At;

    public static void Scale(this Painter painter, float scale) =>
        painter.At = Matrix3x2.CreateScale(scale) * painter.At;

    /// <summary>Draws a nine-sliced sprite centered on the origin.</summary>
    public static void DrawStretched(this Painter painter, Sprite sprite, Vector2 size)
    {
        var at = painter.At;
        painter.Move(-size / 2);
        painter.DrawNineSlice(sprite, size);
        painter.At = at;
    }

    /// <summary>Draws a white number centered on the origin.</summary>
    public static void Number(this Painter painter, int value, TextStyle style, Vector2 box)
    {
        Span<char> digits = stackalloc char[11];
        value.TryFormat(digits, out var length);
        var at = painter.At;
        painter.Move(-box / 2);
        painter.Digits(digits[..length], style, new(Color.White), "en", box);
        painter.At = at;
    }
}
