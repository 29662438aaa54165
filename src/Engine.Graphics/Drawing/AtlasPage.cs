using SkiaSharp;

namespace Engine.Graphics;

/// <summary>One texture of an atlas, packed in shelves.</summary>
sealed class AtlasPage : IDisposable
{
    static readonly SKPaint Replacing = new() { BlendMode = SKBlendMode.Src };
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    static ulong LastNumber;

    readonly SKSurface _surface;

    /// <summary>Whether the image shares the page's memory. A snapshot would be copied for every new picture.</summary>
    readonly bool _isLive;
    readonly List<(int Top, int Height, int Used)> _shelves = [];
    SKImage? _image;
    SKShader? _shader;

    /// <param name="gpu">The graphics context, or <c>null</c> for a page in main memory.</param>
    public AtlasPage(int side, GRRecordingContext? gpu)
    {
        Side = side;
        if (gpu == null)
        {
            // The channel order is that of the software renderer's target. Zeroed memory is not committed
            // until it is written to, and pages are rarely full.
            var info = new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Premul);
            var pixels = new SKBitmap(info, SKBitmapAllocFlags.ZeroPixels);
            _surface = SKSurface.Create(pixels.PeekPixels());
            _image = SKImage.FromPixels(pixels.PeekPixels(), (_, _) => pixels.Dispose());
            _isLive = true;
            Pixels = pixels.GetPixels();
            NativeHeap.UseHugePages(Pixels, info.BytesSize);
        }
        else
        {
            _surface = SKSurface.Create(
                gpu,
                false,
                new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul)
            ) ?? throw new InvalidOperationException($"No texture of {side} x {side}");
            _surface.Canvas.Clear(SKColor.Empty);
        }
    }

    /// <summary>A number that is unique among all pages, and that changes when existing texels do.</summary>
    public ulong Number { get; private set; } = ++LastNumber;

    public int Side { get; }

    /// <summary>The bytes between rows of a page in main memory.</summary>
    int Stride => Side * sizeof(uint);

    /// <summary>The address of the texels, or 0 on a GPU. Valid until the page is disposed.</summary>
    public nint Pixels { get; }

    public SKImage Image => _image ??= _surface.Snapshot();
    public SKShader Shader => _shader ??= Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);

    /// <summary>Reserves space on the tightest shelf that fits, or on a new shelf.</summary>
    public bool TryPlace(int width, int height, out SKPointI at)
    {
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var (_, shelf, used) = _shelves[i];
            var fits = height <= shelf && shelf <= height * 1.3f + 8 && used + width <= Side;
            if (fits && (best < 0 || shelf < _shelves[best].Height))
                best = i;
        }
        if (best < 0)
        {
            var top = _shelves.Count == 0 ? 0 : _shelves[^1].Top + _shelves[^1].Height;
            at = default;
            if (top + height > Side || width > Side)
                return false;
            best = _shelves.Count;
            _shelves.Add((top, height, 0));
        }
        var chosen = _shelves[best];
        at = new(chosen.Used, chosen.Top);
        _shelves[best] = chosen with { Used = chosen.Used + width };
        return true;
    }

    public void Put(SKImage picture, SKPointI at)
    {
        if (_isLive)
        {
            var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
            var corner = Pixels + at.Y * Stride + at.X * info.BytesPerPixel;
            picture.ReadPixels(info, corner, Stride, 0, 0);
            return;
        }
        ReleaseSnapshot();
        _surface.Canvas.DrawImage(picture, at.X, at.Y, SKSamplingOptions.Default, Replacing);
    }

    /// <summary>Returns the canvas for painting over pictures that may already have been drawn.</summary>
    public SKCanvas BeginChange()
    {
        if (!_isLive)
            ReleaseSnapshot();
        Number = ++LastNumber;
        return _surface.Canvas;
    }

    public void Dispose()
    {
        ReleaseSnapshot();
        _surface.Dispose();
    }

    /// <summary>Releases the snapshot, so that drawing on the page does not copy it.</summary>
    void ReleaseSnapshot()
    {
        _shader?.Dispose();
        _image?.Dispose();
        _shader = null;
        _image = null;
    }
}
