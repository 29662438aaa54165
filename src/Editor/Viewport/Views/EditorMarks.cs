using System.Globalization;
using SkiaSharp;

namespace Editor.Viewport;

/// <summary>Draws the editor's marks on the level, in recipe units.</summary>
static class EditorMarks
{
    public static readonly Color Mystery = Color.Parse("C9A2FF");

    /// <summary>A white rounded box, to be tinted.</summary>
    public static readonly Sprite Pad = new Recipe("editor.pad", new(64, 64), 2, 28, (canvas, r) =>
    {
        using var box = Shapes.Box(r, 22);
        canvas.Fill(box, SKColors.White);
    });

    public static readonly Sprite Arrow = Large("M9 5L16 12L9 19"),
        Plus = Large("M12 6V18M6 12H18"),
        Lid = ToolArt.Sign("M5 11H19V20H5ZM8 11V8A4 4 0 0 1 16 8V11"),
        Plug = ToolArt.Sign("M9 3V8M15 3V8M6 8H18V12A6 6 0 0 1 6 12ZM12 18V22"),
        Door = ToolArt.Sign("M3 4H21V20H3ZM12 4V20M9 11V13M15 11V13");

    static readonly SpriteSet<(BlockColorPalette Color, BlockShape Shape, bool Spring)> Blocks = new(
        static (theme, look) => BlockArt.Block(theme, look.Color, look.Shape, spring: look.Spring)
    );

    public static Sprite Block(BlockColorPalette color, BlockShape shape = BlockShape.Box, bool spring = false) =>
        Blocks[(color, shape, spring)];

    /// <summary>Draws a small copy of the block that a cover holds, with a crossed eye if it still has to be painted.</summary>
    public static void DrawInnerBlock(
        this Painter painter,
        ColorPaletteManager palette,
        BlockColorData block,
        bool isHidden
    )
    {
        painter.DrawAt(
            Block(palette.GetBlockColorPalette(block.Color), block.Shape, block.Spring),
            new(18, 16),
            Color.White,
            0.58f
        );
        if (!isHidden)
            return;
        painter.DrawBox(Pad, new(-24), new(44), ToolArt.Table);
        painter.DrawAt(Icons.ShowOff, new(-24), Color.White, 1.6f);
    }

    /// <summary>Draws a small copy of the block that a slot requires in the slot's corner.</summary>
    public static void DrawRequirement(this Painter painter, ColorPaletteManager palette, BlockKey key)
    {
        var place = new Vector2(-28, 24);
        var shape = key.Shape == BlockShape.Count ? BlockShape.Box : key.Shape;
        painter.DrawBox(Pad, place, new(44), ToolArt.Table);
        painter.DrawAt(Block(palette.GetBlockColorPalette(key.Color), shape), place, Color.White, 0.36f);
    }

    /// <summary>Draws a number on a dark plate, behind an icon if one is given.</summary>
    public static void DrawTag(
        this Painter painter,
        Vector2 center,
        int number,
        Sprite? icon = null,
        Color? color = null
    )
    {
        const float Height = 60,
            IconWidth = 44;
        var text = number.ToString(CultureInfo.InvariantCulture);
        var digits = new Vector2(26 * text.Length + 4, Height);
        var iconWidth = icon == null ? 0 : IconWidth;
        var before = painter.At;
        painter.Move(center);
        painter.DrawBox(Pad, Vector2.Zero, new(digits.X + iconWidth + 28, Height), ToolArt.Table);
        if (icon != null)
            painter.DrawAt(icon, new(-digits.X / 2 - 2, 0), ToolArt.Warning, 1.7f);
        painter.Move(new Vector2(iconWidth / 2, 0) - digits / 2);
        painter.Digits(text, new(40, true), new(color ?? Color.White), "en", digits);
        painter.At = before;
    }

    /// <summary>Draws a line as plain quads, which costs far less than a path.</summary>
    public static void Stroke(
        this Painter painter,
        ReadOnlySpan<Vector2> points,
        float width,
        Color color,
        bool isLoop = false
    )
    {
        var before = painter.At;
        for (var i = isLoop ? 0 : 1; i < points.Length; i++)
        {
            var from = points[(i + points.Length - 1) % points.Length];
            var step = points[i] - from;
            painter.At =
                Matrix3x2.CreateRotation(MathF.Atan2(step.Y, step.X)) * Matrix3x2.CreateTranslation(from) * before;
            painter.Fill(new(-width / 2), new(step.Length() + width, width), color);
        }
        painter.At = before;
    }

    static Sprite Large(string path) => new Recipe($"editor.sign.{path}", new(60, 60), 4, 0, (canvas, _) =>
        {
            using var lines = SKPath.ParseSvgPathData(path);
            canvas.Scale(2.5f);
            canvas.Line(lines, SKColors.White, 4);
        });
}
