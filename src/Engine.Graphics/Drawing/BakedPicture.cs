using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>The pixels of a picture before they get their place in an atlas. Can be made on any thread.</summary>
sealed class BakedPicture : IDisposable
{
    const int TexelsPerBand = 1 << 16;

    readonly SKImage _image;
    readonly SKRect _box;
    readonly float _bleed,
        _inset,
        _scale;
    readonly bool _isSolid;
    (AtlasPage Page, SKPointI At) _place;

    /// <param name="maxSide">The scale is reduced if the picture would be larger than this many texels.</param>
    public BakedPicture(Vector2 size, float bleed, float inset, float scale, int maxSide, Action<SKCanvas> draw)
    {
        var whole = size + new Vector2(2 * bleed);
        _bleed = bleed;
        _inset = inset;
        _scale = Math.Min(scale, maxSide / Math.Max(whole.X, whole.Y));
        var (width, height) = ((int)MathF.Ceiling(whole.X * _scale), (int)MathF.Ceiling(whole.Y * _scale));

        // A picture without bleed is stretched to cover its last texel completely.
        var toTexels = bleed == 0 ? new Vector2(width, height) / whole : new(_scale);
        using var bitmap = new SKBitmap(
            new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul),
            SKBitmapAllocFlags.ZeroPixels
        );
        using var pixels = bitmap.PeekPixels();
        PaintInBands(pixels, canvas =>
        {
            canvas.Scale(toTexels.X, toTexels.Y);
            canvas.Translate(bleed, bleed);
            draw(canvas);
        });

        // Transparent margins cost as much to draw as opaque pixels, so trim them unless the picture is nine-sliced.
        var isWhole = inset > 0 || bleed == 0;
        var part = isWhole ? new SKRectI(0, 0, width, height) : FindPaintedBounds(pixels);
        using var painted = pixels.ExtractSubset(part);
        _image = SKImage.FromPixelCopy(painted);
        _isSolid = isWhole && IsSolid(pixels, (int)Frame);
        _box =
            bleed == 0
                ? SKRect.Create(size.X, size.Y)
                : SKRect.Create(
                    part.Left / _scale - bleed,
                    part.Top / _scale - bleed,
                    part.Width / _scale,
                    part.Height / _scale
                );
    }

    public int Width => _image.Width;
    public int Height => _image.Height;

    /// <summary>The width of the nine-sliced border, in texels.</summary>
    float Frame => (_inset + _bleed) * _scale;

    public static BakedPicture Of(Recipe recipe, float scale, int maxSide) =>
        new(
            new(recipe.Size.Width, recipe.Size.Height),
            recipe.Bleed,
            recipe.Inset,
            scale * recipe.Detail,
            maxSide,
            canvas => recipe.Draw(canvas, SKRect.Create(recipe.Size))
        );

    /// <summary>Describes the picture at a place on a page. <see cref="CopyToPage"/> puts it there.</summary>
    public Patch PlaceOn(AtlasPage page, SKPointI at)
    {
        _place = (page, at);
        var source = SKRect.Create(at.X, at.Y, Width, Height);
        // Inset by half a texel, or filtering would blend the edge with the empty texels next to it.
        if (_bleed == 0)
            source.Inflate(-0.5f, -0.5f);
        return new(
            page,
            source,
            _box,
            _bleed,
            _inset,
            _scale,
            _isSolid ? SKRect.Inflate(source, -Frame, -Frame) : default
        );
    }

    /// <summary>Several pictures can be copied at once if the page is in main memory.</summary>
    public void CopyToPage() => _place.Page.Put(_image, _place.At);

    public void Dispose() => _image.Dispose();

    /// <summary>Paints a large picture on several cores, since the player waits for the last one of a new screen.</summary>
    static void PaintInBands(SKPixmap pixels, Action<SKCanvas> draw)
    {
        var bands = Math.Clamp(pixels.Width * pixels.Height / TexelsPerBand, 1, Environment.ProcessorCount);
        if (bands == 1)
            Paint(0);
        else
            Parallel.For(0, bands, Paint);

        void Paint(int band)
        {
            var (top, bottom) = (band * pixels.Height / bands, (band + 1) * pixels.Height / bands);
            using var part = pixels.ExtractSubset(new(0, top, pixels.Width, bottom));
            using var surface = SKSurface.Create(part);
            surface.Canvas.Translate(0, -top);
            draw(surface.Canvas);
        }
    }

    /// <summary>Returns the bounds of the non-transparent pixels, with a margin of one texel.</summary>
    static SKRectI FindPaintedBounds(SKPixmap pixels)
    {
        var (left, top, right, bottom) = (pixels.Width, pixels.Height, 0, 0);
        var all = pixels.GetPixelSpan<uint>();
        for (var y = 0; y < pixels.Height; y++)
        {
            var row = all.Slice(y * pixels.Width, pixels.Width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1));
            (top, bottom) = (Math.Min(top, y), y + 1);
        }
        return bottom == 0
            ? new(0, 0, 1, 1)
            : new(
                Math.Max(0, left - 1),
                Math.Max(0, top - 1),
                Math.Min(pixels.Width, right + 1),
                Math.Min(pixels.Height, bottom + 1)
            );
    }

    /// <param name="frame">The width of the border to ignore, in texels.</param>
    static bool IsSolid(SKPixmap pixels, int frame)
    {
        var all = pixels.GetPixelSpan<uint>();
        for (var y = frame; y < pixels.Height - frame; y++)
            foreach (var pixel in all.Slice(y * pixels.Width + frame, pixels.Width - 2 * frame))
                if (pixel >> 24 != 255)
                    return false;
        return true;
    }
}
