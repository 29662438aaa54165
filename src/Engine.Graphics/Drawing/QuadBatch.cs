using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// Draws textured quads in order. On a GPU, consecutive quads of one page share a draw call. On the CPU each is drawn
/// as an image, which is five times as fast as two triangles.
/// </summary>
sealed class QuadBatch
{
    /// <summary>The limit imposed by 16-bit indices.</summary>
    const int MaxQuads = 16383;

    const int MaxTints = 256;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly SKPoint[] _corners = new SKPoint[MaxQuads * 4];
    readonly SKPoint[] _texels = new SKPoint[MaxQuads * 4];
    readonly SKColor[] _tints = new SKColor[MaxQuads * 4];
    readonly SKPaint _shaded = new();
    readonly SKPaint _faded = new();
    readonly Dictionary<SKColor, SKColorFilter> _filters = [];
    readonly Dictionary<int, Triangles> _sizes = [];
    SKCanvas _canvas = null!;
    bool _isOnGpu;
    AtlasPage? _page;
    int _count;

    public void Begin(SKCanvas canvas, bool isOnGpu) => (_canvas, _isOnGpu) = (canvas, isOnGpu);

    /// <summary>Adds a quad, given by its top left corner and its two edge vectors.</summary>
    public void Add(AtlasPage page, in SKRect source, Vector2 corner, Vector2 across, Vector2 down, SKColor tint)
    {
        if (!_isOnGpu)
        {
            Paint(page, source, corner, across, down, tint);
            return;
        }
        if (page != _page || _count == MaxQuads)
        {
            Flush();
            _page = page;
        }
        var at = _count++ * 4;
        var opposite = corner + across + down;
        _corners[at] = new(corner.X, corner.Y);
        _corners[at + 1] = new(corner.X + across.X, corner.Y + across.Y);
        _corners[at + 2] = new(opposite.X, opposite.Y);
        _corners[at + 3] = new(corner.X + down.X, corner.Y + down.Y);
        _texels[at] = new(source.Left, source.Top);
        _texels[at + 1] = new(source.Right, source.Top);
        _texels[at + 2] = new(source.Right, source.Bottom);
        _texels[at + 3] = new(source.Left, source.Bottom);
        _tints.AsSpan(at, 4).Fill(tint);
    }

    public void Flush()
    {
        if (_count == 0)
            return;
        var size = Math.Min((int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(_count, 16)), MaxQuads);
        if (!_sizes.TryGetValue(size, out var arrays))
            _sizes[size] = arrays = new Triangles(size);
        var used = _count * 4;
        Array.Copy(_corners, arrays.Corners, used);
        Array.Copy(_texels, arrays.Texels, used);
        Array.Copy(_tints, arrays.Tints, used);
        Array.Clear(arrays.Corners, used, arrays.Corners.Length - used);

        _shaded.Shader = _page!.Shader;
        using var vertices = SKVertices.CreateCopy(
            SKVertexMode.Triangles,
            arrays.Corners,
            arrays.Texels,
            arrays.Tints,
            arrays.Indices
        );
        _canvas.DrawVertices(vertices, SKBlendMode.Modulate, _shaded);
        _shaded.Shader = null;
        (_count, _page) = (0, null);
    }

    void Paint(AtlasPage page, in SKRect source, Vector2 corner, Vector2 across, Vector2 down, SKColor tint)
    {
        _faded.Color = SKColors.White.WithAlpha(tint.Alpha);
        _faded.ColorFilter = TintFor(tint.WithAlpha(255));
        if (across is { X: > 0, Y: 0 } && down is { X: 0, Y: > 0 })
        {
            _canvas.DrawImage(page.Image, source, SKRect.Create(corner.X, corner.Y, across.X, down.Y), Smooth, _faded);
            return;
        }
        _canvas.Save();
        _canvas.Concat(new SKMatrix(across.X, down.X, corner.X, across.Y, down.Y, corner.Y, 0, 0, 1));
        _canvas.DrawImage(page.Image, source, new SKRect(0, 0, 1, 1), Smooth, _faded);
        _canvas.Restore();
    }

    SKColorFilter? TintFor(SKColor color)
    {
        if (color == SKColors.White)
            return null;
        if (_filters.TryGetValue(color, out var known))
            return known;
        if (_filters.Count == MaxTints)
        {
            foreach (var filter in _filters.Values)
                filter.Dispose();
            _filters.Clear();
        }
        return _filters[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    /// <summary>Skia needs arrays of the exact length, so a few sizes are cached and padded with empty quads.</summary>
    sealed class Triangles
    {
        public readonly SKPoint[] Corners,
            Texels;
        public readonly SKColor[] Tints;
        public readonly ushort[] Indices;

        public Triangles(int quads)
        {
            Corners = new SKPoint[quads * 4];
            Texels = new SKPoint[quads * 4];
            Tints = new SKColor[quads * 4];
            Indices = new ushort[quads * 6];
            ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < Indices.Length; i++)
                Indices[i] = (ushort)(i / 6 * 4 + order[i % 6]);
        }
    }
}
