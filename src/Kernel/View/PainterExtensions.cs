using System.Numerics;
using Engine.Graphics;

namespace Kernel.View;

static class PainterExtensions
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
}
