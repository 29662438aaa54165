using System.Numerics;
using Engine.Graphics;

namespace Kernel.View;

/// <summary>Draws sprites at positions in recipe units, leaving the painter's transform unchanged.</summary>
public static class PainterPlacing
{
    /// <summary>Converts an offset in level units to recipe units, in which y points down.</summary>
    public static Vector2 ToRecipeUnits(this Vector2 offset) => new Vector2(offset.X, -offset.Y) / LevelScene.UnitSize;

    public static void DrawAt(
        this Painter painter,
        Sprite sprite,
        Vector2 center,
        Color tint,
        float scale = 1,
        float degrees = 0
    )
    {
        if (scale <= 0 || tint.A == 0)
            return;
        var before = painter.At;
        painter.Move(center);
        painter.Turn(degrees);
        painter.Scale(scale);
        painter.Draw(sprite, -sprite.Size / 2, sprite.Size, tint);
        painter.At = before;
    }

    /// <summary>Draws a nine-sliced sprite around a center.</summary>
    public static void DrawBox(
        this Painter painter,
        Sprite sprite,
        Vector2 center,
        Vector2 size,
        Color tint,
        float degrees = 0
    )
    {
        if (size.X <= 0 || size.Y <= 0 || tint.A == 0)
            return;
        var before = painter.At;
        painter.Move(center);
        painter.Turn(degrees);
        painter.Move(-size / 2);
        painter.DrawNineSlice(sprite, size, tint);
        painter.At = before;
    }

    /// <summary>Repeats a horizontal tile along a line, stretched slightly so that whole tiles fit.</summary>
    public static void DrawTiled(this Painter painter, Sprite tile, Vector2 from, Vector2 to, Color tint)
    {
        var length = Vector2.Distance(from, to);
        if (length < 1 || tint.A == 0)
            return;
        var count = Math.Max(1, (int)MathF.Round(length / tile.Size.X));
        var before = painter.At;
        painter.At =
            Matrix3x2.CreateScale(length / count / tile.Size.X, 1)
            * Matrix3x2.CreateRotation(MathF.Atan2(to.Y - from.Y, to.X - from.X))
            * Matrix3x2.CreateTranslation(from)
            * before;
        for (var i = 0; i < count; i++)
            painter.Draw(tile, new(i * tile.Size.X, -tile.Size.Y / 2), tile.Size, tint);
        painter.At = before;
    }
}
