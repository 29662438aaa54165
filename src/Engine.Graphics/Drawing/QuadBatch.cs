using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Textured quads of one atlas page on their way to the screen, in drawing order.</summary>
sealed class QuadBatch
{
    /// <summary>Indices have 16 bits.</summary>
    const int Most = 16383;

    /// <summary>On the CPU, so many sprites in a row that only turn and scale evenly are drawn the faster way.</summary>
    const int WorthSplitting = 24;

    readonly SKPoint[] _corners = new SKPoint[Most * 4];
    readonly SKPoint[] _texels = new SKPoint[Most * 4];
    readonly SKColor[] _tints = new SKColor[Most * 4];
    readonly bool[] _isEven = new bool[Most];
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly SKPaint _paint = new();
    readonly Dictionary<int, Triangles> _triangles = [];
    readonly Dictionary<int, Stamps> _stamps = [];
    SKCanvas _canvas = null!;
    bool _isOnGpu;
    AtlasPage? _page;
    int _count;

    public void Begin(SKCanvas canvas, bool isOnGpu) => (_canvas, _isOnGpu) = (canvas, isOnGpu);

    /// <param name="corner">Where the upper left corner of the source goes; the other two arguments are its edges.</param>
    public void Add(AtlasPage page, in SKRect source, Vector2 corner, Vector2 across, Vector2 down, SKColor tint)
    {
        if (page != _page || _count == Most)
        {
            Flush();
            _page = page;
        }
        var at = _count * 4;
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

        // Turned and scaled evenly: the edge down is the edge across, turned by a quarter and as long as the source's height wants it.
        var expected = new Vector2(-across.Y, across.X) * (source.Height / source.Width);
        _isEven[_count++] = Vector2.DistanceSquared(expected, down) < 0.01f;
    }

    public void Flush()
    {
        if (_count == 0) return;
        if (_isOnGpu) DrawTriangles(0, _count);
        else
        {
            var from = 0;
            for (var i = 0; i < _count;)
            {
                var end = i;
                while (end < _count && _isEven[end]) end++;
                if (end - i >= WorthSplitting)
                {
                    DrawTriangles(from, i);
                    DrawStamps(i, end);
                    from = end;
                }
                i = end + 1;
            }
            DrawTriangles(from, _count);
        }
        _count = 0;
        _page = null;
    }

    void DrawTriangles(int from, int to)
    {
        if (from >= to) return;
        var arrays = For(_triangles, to - from, size => new Triangles(size));
        var (start, length) = (from * 4, (to - from) * 4);
        Array.Copy(_corners, start, arrays.Corners, 0, length);
        Array.Copy(_texels, start, arrays.Texels, 0, length);
        Array.Copy(_tints, start, arrays.Tints, 0, length);
        Array.Clear(arrays.Corners, length, arrays.Corners.Length - length);

        _paint.Shader = _page!.Shader;
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, arrays.Corners, arrays.Texels, arrays.Tints, arrays.Indices);
        _canvas.DrawVertices(vertices, SKBlendMode.Modulate, _paint);
        _paint.Shader = null;
    }

    void DrawStamps(int from, int to)
    {
        var arrays = For(_stamps, to - from, size => new Stamps(size));
        for (var i = 0; i < arrays.Sources.Length; i++)
        {
            if (from + i >= to)
            {
                arrays.Sources[i] = default;
                arrays.Places[i] = default;
                continue;
            }
            var at = (from + i) * 4;
            var (corner, right) = (_corners[at], _corners[at + 1]);
            var source = new SKRect(_texels[at].X, _texels[at].Y, _texels[at + 2].X, _texels[at + 2].Y);
            arrays.Sources[i] = source;
            arrays.Places[i] = new((right.X - corner.X) / source.Width, (right.Y - corner.Y) / source.Width, corner.X, corner.Y);
            arrays.Tints[i] = _tints[at];
        }
        _canvas.DrawAtlas(_page!.Image, arrays.Sources, arrays.Places, arrays.Tints, SKBlendMode.Modulate, Smooth, _paint);
    }

    /// <summary>Skia wants arrays of the exact length: a few fixed sizes are kept and filled up with empty quads.</summary>
    static T For<T>(Dictionary<int, T> kept, int count, Func<int, T> make)
    {
        var size = Math.Min((int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(count, 16)), Most);
        return kept.TryGetValue(size, out var arrays) ? arrays : kept[size] = make(size);
    }

    sealed class Triangles
    {
        public readonly SKPoint[] Corners, Texels;
        public readonly SKColor[] Tints;
        public readonly ushort[] Indices;

        public Triangles(int quads)
        {
            Corners = new SKPoint[quads * 4];
            Texels = new SKPoint[quads * 4];
            Tints = new SKColor[quads * 4];
            Indices = new ushort[quads * 6];
            ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < Indices.Length; i++) Indices[i] = (ushort)(i / 6 * 4 + order[i % 6]);
        }
    }

    sealed class Stamps(int quads)
    {
        public readonly SKRect[] Sources = new SKRect[quads];
        public readonly SKRotationScaleMatrix[] Places = new SKRotationScaleMatrix[quads];
        public readonly SKColor[] Tints = new SKColor[quads];
    }
}
