using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Draws pictures on a GPU. Consecutive pictures of one page share a draw call.</summary>
sealed class QuadBatch
{
    /// <summary>The limit imposed by 16-bit indices.</summary>
    const int MaxQuads = 16383;

    readonly SKPoint[] _corners = new SKPoint[MaxQuads * 4];
    readonly SKPoint[] _texels = new SKPoint[MaxQuads * 4];
    readonly SKColor[] _tints = new SKColor[MaxQuads * 4];
    readonly SKPaint _shaded = new();
    readonly Dictionary<int, Triangles> _sizes = [];
    AtlasPage? _page;
    int _count;

    public void Add(in DrawCommand command, SKCanvas canvas)
    {
        if (command.Page != _page || _count == MaxQuads)
        {
            Flush(canvas);
            _page = command.Page;
        }
        var source = command.Source;
        var corner = command.Transform.Translation;
        var across = command.Transform.X;
        var down = command.Transform.Y;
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
        _tints.AsSpan(at, 4).Fill(command.Color);
    }

    public void Flush(SKCanvas canvas)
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
        canvas.DrawVertices(vertices, SKBlendMode.Modulate, _shaded);
        _shaded.Shader = null;
        (_count, _page) = (0, null);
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
