using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// A large picture that changes now and then. It has a texture of its own, and only its invalid part is painted again.
/// </summary>
/// <param name="paint">Paints in design units. The canvas is clipped to the invalid part.</param>
public sealed class CachedPicture(Vector2 size, Action<SKCanvas> paint) : IDisposable
{
    AtlasPage? _page;
    (float Scale, GRRecordingContext? Gpu) _format;
    SKRect _invalid;

    public Vector2 Size => size;

    /// <summary>How often it has been painted.</summary>
    public int PaintCount { get; private set; }

    public void Invalidate() => _invalid = SKRect.Create(size.X, size.Y);

    public void Invalidate(SKRect area) => _invalid = _invalid.IsEmpty ? area : SKRect.Union(_invalid, area);

    public void Dispose()
    {
        _page?.Dispose();
        _page = null;
    }

    internal Patch GetPatch(float scale, GRRecordingContext? gpu)
    {
        if (_page == null || _format != (scale, gpu))
        {
            Dispose();
            _page = new((int)MathF.Ceiling(Math.Max(size.X, size.Y) * scale) + 2, gpu);
            _format = (scale, gpu);
            Invalidate();
        }
        if (!_invalid.IsEmpty)
            Repaint(_page.BeginChange(), scale);
        return new(_page, SKRect.Create(1, 1, size.X * scale, size.Y * scale), default, 0, 0, scale, default);
    }

    void Repaint(SKCanvas canvas, float scale)
    {
        canvas.Save();
        canvas.Translate(1, 1);
        canvas.Scale(scale);
        canvas.ClipRect(SKRect.Intersect(_invalid, SKRect.Create(size.X, size.Y)));
        canvas.Clear();
        paint(canvas);
        canvas.Restore();
        _invalid = default;
        PaintCount++;
    }
}
