using System.Numerics;
using Engine.Graphics;

namespace Core.Art;

/// <summary>
/// Draws the calm ground under a screen's content. In a wide window, light falls on the column in the middle and large
/// loops lie beside it.
/// </summary>
public static class DeckArt
{
    const float Reach = 900,
        LoopSize = 1300;

    static readonly Sprite Light = new Recipe(
            "deck.light",
            new(2 * Reach, 2 * Reach),
            0,
            0,
            (canvas, r) => canvas.Glow(r.MidX, r.MidY, Reach, SkiaSharp.SKColors.White),
            Detail: 0.1f
        ),
        Loops = new Recipe(
            "deck.loops",
            new(LoopSize, LoopSize),
            0,
            0,
            (canvas, r) => BackdropArt.Loops(canvas, r.Mid(), LoopSize * 0.8f, -24, SkiaSharp.SKColors.White),
            Detail: 0.25f
        );

    /// <param name="margin">How far the view extends on each side of the column.</param>
    public static void Draw(Painter painter, Vector2 corner, Vector2 size, float margin, Color color)
    {
        painter.Fill(corner, size, color);
        if (margin <= 0)
            return;
        var middle = corner.X + size.X / 2;
        painter.Draw(Light, new(middle - 2 * Reach, corner.Y), new(4 * Reach, size.Y), Color.White.Fade(0.1f));
        painter.Clip(corner, size);
        var loops = new Vector2(LoopSize);
        var reach = size.X / 2 - 140;
        var faint = Color.White.Fade(0.05f);
        painter.Draw(Loops, new(middle - reach - LoopSize / 2, corner.Y + size.Y - LoopSize * 0.55f), loops, faint);
        painter.Draw(Loops, new(middle + reach - LoopSize / 2, corner.Y - LoopSize * 0.3f), loops, faint);
        painter.Unclip();
    }
}
