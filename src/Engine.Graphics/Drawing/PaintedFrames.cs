using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// Renders frames into memory on the CPU. Each frame is recorded once; its changed tiles are then painted in
/// parallel, in horizontal bands.
/// </summary>
public sealed class PaintedFrames : IDisposable
{
    readonly int _width,
        _height;
    readonly DirtyTiles _changes;
    readonly SKSurface[] _bands;
    readonly SKRectI[] _painted;
    readonly SKPictureRecorder _recorder = new();
    readonly Action<int> _paintBand;
    SKPicture? _frame;

    /// <param name="pixels">Rows of BGRA pixels, <paramref name="pitch"/> bytes apart.</param>
    public PaintedFrames(int width, int height, nint pixels, int pitch)
    {
        (_width, _height) = (width, height);
        _changes = new(width, height);
        _bands = new SKSurface[_changes.Rows];
        _painted = new SKRectI[_changes.Rows];
        _paintBand = PaintBand;
        for (var i = 0; i < _bands.Length; i++)
        {
            var top = i * DirtyTiles.Tile;
            var info = new SKImageInfo(
                width,
                Math.Min(DirtyTiles.Tile, height - top),
                SKColorType.Bgra8888,
                SKAlphaType.Premul
            );
            _bands[i] = SKSurface.Create(info, pixels + top * pitch, pitch);
        }
    }

    /// <summary>The rectangles that the last frame changed. Some may be empty.</summary>
    public ReadOnlySpan<SKRectI> Painted => _painted;

    public void Paint(Host host)
    {
        host.Draw(
            _recorder.BeginRecording(new SKRect(0, 0, _width, _height), useRTree: true),
            new(_width, _height),
            _changes
        );
        using (_frame = _recorder.EndRecording())
            Parallel.For(0, _bands.Length, _paintBand);
    }

    public void Dispose()
    {
        foreach (var band in _bands)
            band.Dispose();
        _recorder.Dispose();
    }

    void PaintBand(int row)
    {
        var canvas = _bands[row].Canvas;
        var top = row * DirtyTiles.Tile;
        var all = SKRectI.Empty;
        for (var from = 0; _changes.Next(row, ref from, out var to); from = to)
        {
            var part = new SKRectI(
                from * DirtyTiles.Tile,
                0,
                Math.Min(_width, to * DirtyTiles.Tile),
                Math.Min(_height - top, DirtyTiles.Tile)
            );
            canvas.Save();
            canvas.ClipRect(part);
            canvas.Clear();
            canvas.Translate(0, -top);
            canvas.DrawPicture(_frame);
            canvas.Restore();
            all.Union(part);
        }
        all.Offset(0, top);
        _painted[row] = all;
    }
}
