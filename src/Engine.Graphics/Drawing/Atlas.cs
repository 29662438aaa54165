using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A texture cache of pictures baked at the window's pixel scale.</summary>
sealed class Atlas : IDisposable
{
    const int Margin = 1;

    static int LastGeneration;

    readonly Dictionary<(string Key, float Scale), Patch> _patches = [];
    readonly List<AtlasPage> _pages = [];

    /// <summary>Pages that were cleared during this frame. Its display list may still refer to them.</summary>
    readonly List<AtlasPage> _retired = [];
    GRRecordingContext? _gpu;

    /// <summary>The window's pixels per design unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Identifies the current contents; patches of another generation are invalid. Globally unique.</summary>
    public int Generation { get; private set; } = ++LastGeneration;

    public int PageCount => _pages.Count;

    /// <summary>The memory that the pages take when they are full.</summary>
    public long Bytes => 4L * Side * Side * _pages.Count;

    int Side => Scale > 1.5f ? 4096 : 2048;

    /// <summary>Begins a frame. Clears the atlas if the scale or the graphics context has changed.</summary>
    public void Configure(float scale, GRRecordingContext? gpu)
    {
        if (scale != Scale || gpu != _gpu)
            Clear();
        Scale = scale;
        _gpu = gpu;
        FreeRetired();
    }

    /// <param name="scale">Texels per unit of the recipe.</param>
    public Patch Find(in Recipe recipe, float scale) =>
        _patches.TryGetValue((recipe.Key, scale), out var known)
            ? known
            : _patches[(recipe.Key, scale)] = Bake(recipe, scale);

    /// <summary>Bakes a picture without caching it.</summary>
    public Patch Bake(Vector2 size, float bleed, float inset, float scale, Action<SKCanvas> draw)
    {
        var whole = size + new Vector2(2 * bleed);
        scale = Math.Min(scale, (Side - 2 * Margin) / Math.Max(whole.X, whole.Y));
        var (width, height) = ((int)MathF.Ceiling(whole.X * scale), (int)MathF.Ceiling(whole.Y * scale));

        using var surface = SKSurface.Create(
            new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul)
        );
        var canvas = surface.Canvas;
        // A picture without bleed is stretched to cover its last texel completely.
        if (bleed == 0)
            canvas.Scale(width / whole.X, height / whole.Y);
        else
            canvas.Scale(scale);
        canvas.Translate(bleed, bleed);
        draw(canvas);

        // Transparent margins cost as much to draw as opaque pixels, so trim them unless the picture is nine-sliced.
        using var pixels = surface.PeekPixels();
        var part = inset > 0 || bleed == 0 ? new SKRectI(0, 0, width, height) : FindPaintedBounds(pixels);
        using var picture = surface.Snapshot(part);
        var page = PageFor(part.Width + 2 * Margin, part.Height + 2 * Margin, out var at);
        page.Put(picture, new(at.X + Margin, at.Y + Margin));

        var source = SKRect.Create(at.X + Margin, at.Y + Margin, part.Width, part.Height);
        var box = SKRect.Create(
            part.Left / scale - bleed,
            part.Top / scale - bleed,
            part.Width / scale,
            part.Height / scale
        );
        // Inset by half a texel, or filtering would blend the edge with the empty texels next to it.
        if (bleed == 0)
            (source, box) = (SKRect.Inflate(source, -0.5f, -0.5f), SKRect.Create(size.X, size.Y));
        var frame = (inset + bleed) * scale;
        var isSolid = (inset > 0 || bleed == 0) && IsSolid(pixels, (int)frame);
        return new(page, source, box, bleed, inset, scale, isSolid ? SKRect.Inflate(source, -frame, -frame) : default);
    }

    /// <summary>Clears the atlas if it has several pages and exceeds a budget. What is still in use is baked again.</summary>
    public void Trim(long maxBytes)
    {
        if (PageCount > 1 && Bytes > maxBytes)
            Clear();
    }

    public void Clear()
    {
        _retired.AddRange(_pages);
        _pages.Clear();
        _patches.Clear();
        Generation = ++LastGeneration;
    }

    public void Dispose()
    {
        Clear();
        FreeRetired();
    }

    void FreeRetired()
    {
        foreach (var page in _retired)
            page.Dispose();
        _retired.Clear();
    }

    Patch Bake(in Recipe recipe, float scale)
    {
        var (draw, box) = (recipe.Draw, SKRect.Create(recipe.Size));
        return Bake(new(box.Width, box.Height), recipe.Bleed, recipe.Inset, scale * recipe.Detail, canvas =>
            draw(canvas, box)
        );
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

    AtlasPage PageFor(int width, int height, out SKPointI at)
    {
        foreach (var page in _pages)
            if (page.TryPlace(width, height, out at))
                return page;
        _pages.Add(new AtlasPage(Side, _gpu));
        if (_pages[^1].TryPlace(width, height, out at))
            return _pages[^1];
        throw new InvalidOperationException($"A picture of {width} x {height} does not fit on an atlas page");
    }
}
