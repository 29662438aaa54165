using Engine.Graphics;
using SkiaSharp;

namespace Game.Tutorials.UI;

static class TutorialArt
{
    /// <summary>A pointing glove. Its fingertip is in the middle of the picture.</summary>
    public static Recipe Hand =>
        new("tutorial.hand", new(440, 440), 24, 0, (canvas, r) =>
            canvas.Moved(r.MidX, r.MidY, () => canvas.Turned(-24, SKPoint.Empty, () =>
                {
                    var glove = Shapes.Join(
                        Shapes.Pill(new(-20, -8, 20, 130)),
                        Shapes.Pill(new(16, 52, 52, 130)),
                        Shapes.Pill(new(46, 62, 80, 130)),
                        Shapes.Box(new(-20, 84, 80, 170), 34),
                        Shapes.Stroke(Shapes.Polyline(new(-44, 98), new(-4, 142)), 38)
                    );
                    var cuff = Shapes.Box(new(-14, 160, 74, 192), 14);
                    Mould.Ground(canvas, glove, 10);
                    Mould.Solid(canvas, glove, Tone.Of(0xF4F6FF), 8, outline: 4);
                    Mould.Solid(canvas, cuff, Theme.Brand, 8, outline: 3);
                }))
        );

    /// <summary>An arrow that points down.</summary>
    public static Recipe Arrow => new("tutorial.arrow", new(150, 170), 24, 0, (canvas, _) =>
        {
            var arrow = Shapes.Polygon(
                12,
                new(45, 0),
                new(105, 0),
                new(105, 76),
                new(154, 76),
                new(75, 166),
                new(-4, 76),
                new(45, 76)
            );
            Mould.Ground(canvas, arrow, 10);
            Mould.Solid(canvas, arrow, Theme.Gold, 10, outline: 3);
        });

    /// <summary>The rim of a hole in the veil: white at the outside, fading to a clear rounded middle.</summary>
    public static Recipe HoleRim => new("tutorial.hole", new(96, 96), 0, 36, (canvas, r) =>
        {
            canvas.Clear(SKColors.White);
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
            using var eraser = new SKPaint
            {
                IsAntialias = true,
                BlendMode = SKBlendMode.DstOut,
                MaskFilter = blur,
            };
            canvas.DrawRoundRect(r.Grown(-10), 16, 16, eraser);
        });
}
