using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine.Graphics;

public sealed partial class Text
{
    /// <summary>The length of the straight pieces into which glyph outlines are cut before they are bent.</summary>
    const float OutlineStep = 1.5f;

    TextEffect? _effect;
    int _effectVersion;
    Vector2 _effectOrigin;

    /// <summary>
    /// The number of characters as a reader counts them: a letter with its marks, or a surrogate pair, is one.
    /// </summary>
    public int CharacterCount => Math.Max(0, _block.CaretIndicies.Count - 1);

    /// <summary>Sets the effect with which the text is baked.</summary>
    /// <param name="origin">The origin of the effect's space, relative to the text's top left corner.</param>
    internal void SetEffect(TextEffect? effect, Vector2 origin)
    {
        if (effect == _effect && (effect == null || effect.Version == _effectVersion && origin == _effectOrigin))
            return;
        _effect = effect;
        _effectVersion = effect?.Version ?? 0;
        _effectOrigin = origin;
        _generation = 0;
    }

    Patch BakeWithEffect(Atlas atlas, Ink ink, float bleed)
    {
        var runs = Outlines(_effect!).ToList();
        var overflow = 0f;
        foreach (var (path, _) in runs.Where(run => !run.Path.IsEmpty))
        {
            var box = path.Bounds;
            overflow = Math.Max(
                overflow,
                Math.Max(Math.Max(-box.Left, -box.Top), Math.Max(box.Right - Size.X, box.Bottom - Size.Y))
            );
        }
        var patch = atlas.Bake(Size, bleed + MathF.Ceiling(overflow), 0, atlas.Scale, canvas =>
            Paint(canvas, ink, PaintRuns)
        );
        runs.ForEach(run => run.Path.Dispose());
        return patch;

        void PaintRuns(SKCanvas canvas, SKPaint paint, Func<SKColor, SKColor> colored)
        {
            var plain = paint.Color;
            foreach (var (path, color) in runs)
            {
                paint.Color = color is { } own ? colored(own) : plain;
                canvas.DrawPath(path, paint);
            }
        }
    }

    /// <summary>Returns the moved outline and the markup color of each run.</summary>
    IEnumerable<(SKPath Path, SKColor? Color)> Outlines(TextEffect effect)
    {
        var baseline = Style.Size * Baseline;
        foreach (var line in _block.Lines)
        {
            var offset = new Vector2(-_left, baseline - line.YCoord - line.BaseLine);
            foreach (var run in line.Runs)
                yield return (
                    Outline(run, offset, baseline, effect),
                    run.Style is Style style && style != _plain ? style.TextColor : null
                );
            baseline += Style.Size * LineHeight;
        }
    }

    SKPath Outline(FontRun run, Vector2 offset, float baseline, TextEffect effect)
    {
        using var font = new SKFont(run.Typeface, Style.Size) { Hinting = SKFontHinting.None };
        using var moved = new SKPathBuilder();
        for (var i = 0; i < run.Glyphs.Length; i++)
        {
            using var shape = font.GetGlyphPath(run.Glyphs[i]);
            var character = _block.CaretIndicies.Count(caret => caret <= run.Clusters[i]) - 1;
            if (shape == null || shape.IsEmpty || !effect.Shows(character))
                continue;
            var at = offset + new Vector2(run.GlyphPositions[i].X, run.GlyphPositions[i].Y);
            var center = ToEffect(at + new Vector2(shape.Bounds.MidX, shape.Bounds.MidY));
            var glyph = new Glyph(center, _effectOrigin.Y - baseline, run.Direction == TextDirection.RTL);
            using var contour = new SKPathMeasure(shape, forceClosed: true);
            do
            {
                for (var distance = 0f; distance < contour.Length; distance += OutlineStep)
                {
                    var point = contour.GetPosition(distance);
                    var to = effect.Move(ToEffect(at + new Vector2(point.X, point.Y)), glyph);
                    var drawn = new SKPoint(_effectOrigin.X + to.X, _effectOrigin.Y - to.Y);
                    if (distance == 0)
                        moved.MoveTo(drawn);
                    else
                        moved.LineTo(drawn);
                }
                moved.Close();
            } while (contour.NextContour());
        }
        return moved.Detach();
    }

    Vector2 ToEffect(Vector2 point) => new(point.X - _effectOrigin.X, _effectOrigin.Y - point.Y);
}
