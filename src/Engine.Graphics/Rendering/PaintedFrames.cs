using System.Diagnostics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Renders frames into memory on the CPU, repainting only what has changed since the previous frame.</summary>
public sealed class PaintedFrames : IDisposable
{
    /// <summary>
    /// Other threads help only after this time, since waking them costs more than a light frame does. They help at once if the
    /// previous frame took longer.
    /// </summary>
    static readonly TimeSpan SoloTime = TimeSpan.FromMilliseconds(2);

    readonly int _width,
        _height;
    readonly TileRow[] _rows;
    readonly SKRectI[] _painted;
    readonly Action<int> _paintRow;

    /// <summary>How long the painting of each row took.</summary>
    readonly long[] _ticks;
    DisplayList _list = null!;
    bool _isHeavy;

    /// <param name="pixels">Rows of BGRA pixels, <paramref name="pitch"/> bytes apart.</param>
    public unsafe PaintedFrames(int width, int height, nint pixels, int pitch)
    {
        _width = width;
        _height = height;
        _rows = new TileRow[(height + TileRow.Side - 1) / TileRow.Side];
        _painted = new SKRectI[_rows.Length];
        _ticks = new long[_rows.Length];
        _paintRow = row =>
        {
            var start = Stopwatch.GetTimestamp();
            _painted[row] = _rows[row].Paint(_list.Commands);
            _ticks[row] = Stopwatch.GetTimestamp() - start;
        };
        for (var i = 0; i < _rows.Length; i++)
        {
            var bounds = new SKRectI(0, i * TileRow.Side, width, Math.Min(height, (i + 1) * TileRow.Side));
            _rows[i] = new(bounds, (uint*)pixels, pitch / sizeof(uint));
        }
    }

    /// <summary>The rectangles that the last frame changed. Some may be empty.</summary>
    public ReadOnlySpan<SKRectI> Painted => _painted;

    public void Paint(Host host)
    {
        _list = host.Record(new(_width, _height), gpu: null);
        SortIntoRows(_list.Commands);
        var start = Stopwatch.GetTimestamp();
        var row = 0;
        for (; !_isHeavy && row < _rows.Length && Stopwatch.GetElapsedTime(start) < SoloTime; row++)
            _paintRow(row);
        if (row < _rows.Length)
            PaintingThreads.Run(row, _rows.Length, _paintRow);
        _isHeavy = Stopwatch.GetElapsedTime(0, _ticks.Sum()) > SoloTime;
    }

    public void Dispose()
    {
        foreach (var row in _rows)
            row.Dispose();
    }

    void SortIntoRows(ReadOnlySpan<DrawCommand> commands)
    {
        foreach (var row in _rows)
        {
            row.Commands.Clear();
            row.Hash = 0;
        }
        for (var i = 0; i < commands.Length; i++)
        {
            ref readonly var command = ref commands[i];
            for (var at = command.Bounds.Top / TileRow.Side; at * TileRow.Side < command.Bounds.Bottom; at++)
            {
                var row = _rows[at];
                row.Commands.Add(i);
                row.Hash = DisplayList.Combine(row.Hash, command.Hash);
            }
        }
    }
}
