using Engine.Graphics;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.View;
using SkiaSharp;

namespace Kernel.Mechanics.Curtains;

static class CurtainArt
{
    public const float IconSize = 64;

    static readonly BlockColorPalette AnyColor = new("Any", Tone.Of(0xB9C0DE), static (center, size) =>
        Shapes.Star(center, size * 0.55f, size * 0.2f, 6, 1)
    );

    static readonly SpriteSet<(BlockColorPalette Color, BlockShape Shape)> Icons = new(static look =>
        look.Shape == BlockShape.Count ? AnyShape(look.Color) : TrayArt.Tag(look.Color, look.Shape, IconSize)
    );

    /// <summary>Returns the icon of a kind of block. A negative color and <see cref="BlockShape.Count"/> mean any.</summary>
    public static Sprite Icon(ColorPaletteManager palette, int color, BlockShape shape) =>
        Icons[(color < 0 ? AnyColor : palette.GetBlockColorPalette(color), shape)];

    static Recipe AnyShape(BlockColorPalette color) =>
        new($"curtain.any.{color.Key}", new(IconSize, IconSize), 10, 0, (canvas, r) =>
        {
            using var splash = Shapes.Star(r.Mid(), 34, 26, 8, 5);
            canvas.Line(splash, color.Tone.Outline, 4);
            canvas.Fill(splash, color.Tone.Specular, color.Tone.Tint);
            using var emblem = color.Emblem(r.Mid(), 34);
            canvas.Fill(emblem, color.Tone.Tint.Lightness() > 0.75f ? Mould.Dusk.Alpha(0.85f) : SKColors.White);
        });
}
