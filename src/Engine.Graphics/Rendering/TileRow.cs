using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// Paints one row of square tiles. A tile is painted only if its commands differ from the previous frame's, and it
/// keeps a copy of its unchanged bottom layers, so that a moving block does not repaint the ground under it.
/// </summary>
sealed unsafe class TileRow : IDisposable
{
    /// <summary>The side of a tile in pixels.</summary>
    public const int Side = 32;

    const int Area = Side * Side;

    readonly SKRectI _bounds;
    readonly Tile[] _tiles;
    readonly uint* _window;
    readonly int _stride;

    /// <summary>The tile being painted. It stays in the processor's cache, and has room for the blitter's overrun.</summary>
    readonly uint* _scratch = (uint*)NativeMemory.AllocZeroed(Area + PictureBlitter.Lanes, sizeof(uint));

    /// <summary>Each tile's copy of its unchanged layers. They are no concern of the garbage collector.</summary>
    readonly uint* _bases;
    readonly SKSurface _surface;
    readonly SKCanvas _canvas;
    readonly SkiaRenderer _skia = new();
    ulong? _paintedHash;

    /// <param name="bounds">The row's place in the window.</param>
    /// <param name="window">The window's first pixel.</param>
    /// <param name="stride">The distance between the window's rows, in pixels.</param>
    public TileRow(SKRectI bounds, uint* window, int stride)
    {
        _bounds = bounds;
        _window = window;
        _stride = stride;
        _tiles = new Tile[(bounds.Width + Side - 1) / Side];
        _bases = (uint*)NativeMemory.Alloc((nuint)(_tiles.Length * Area), sizeof(uint));
        for (var i = 0; i < _tiles.Length; i++)
            _tiles[i] = new(
                new(i * Side, bounds.Top, Math.Min(bounds.Right, (i + 1) * Side), bounds.Bottom),
                _bases + i * Area
            );
        _surface = SKSurface.Create(
            new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Premul),
            (nint)_scratch
        );
        _canvas = _surface.Canvas;
    }

    /// <summary>The indexes of this frame's commands that touch the row, back to front.</summary>
    public List<int> Commands { get; } = [];

    /// <summary>The hash of <see cref="Commands"/>.</summary>
    public ulong Hash { get; set; }

    /// <summary>Paints the tiles that have changed and returns their bounds.</summary>
    public SKRectI Paint(ReadOnlySpan<DrawCommand> commands)
    {
        if (Hash == _paintedHash)
            return SKRectI.Empty;
        _paintedHash = Hash;
        foreach (var tile in _tiles)
            tile.Begin();
        foreach (var index in Commands)
        {
            ref readonly var command = ref commands[index];
            for (var column = command.Bounds.Left / Side; column * Side < command.Bounds.Right; column++)
                _tiles[column].Add(index, command);
        }

        var left = _bounds.Right;
        var right = 0;
        foreach (var tile in _tiles)
        {
            if (!tile.HasChanged)
                continue;
            Paint(tile, commands);
            left = Math.Min(left, tile.Bounds.Left);
            right = tile.Bounds.Right;
        }
        return left < right ? new(left, _bounds.Top, right, _bounds.Bottom) : SKRectI.Empty;
    }

    public void Dispose()
    {
        _skia.Dispose();
        _surface.Dispose();
        NativeMemory.Free(_scratch);
        NativeMemory.Free(_bases);
    }

    void Paint(Tile tile, ReadOnlySpan<DrawCommand> commands)
    {
        var scratch = new Span<uint>(_scratch, Area);
        var unchanged = tile.CountUnchangedLayers();
        for (var layer = tile.RestoreBase(scratch); layer < tile.Layers.Count; layer++)
        {
            Draw(commands[tile.Layers[layer].Command], tile.Bounds);
            if (layer + 1 == unchanged)
                tile.SaveBase(scratch, unchanged);
        }
        var bounds = tile.Bounds;
        for (var y = 0; y < bounds.Height; y++)
            scratch
                .Slice(y * Side, bounds.Width)
                .CopyTo(new(_window + (bounds.Top + y) * _stride + bounds.Left, bounds.Width));
    }

    void Draw(in DrawCommand command, SKRectI tile)
    {
        var area = SKRectI.Intersect(command.Bounds, tile);
        if (command.Page != null && command.Clip.Covers(area))
        {
            PictureBlitter.Draw(command, area, _scratch + (area.Top - tile.Top) * Side + area.Left - tile.Left, Side);
            return;
        }
        _canvas.Save();
        _canvas.Translate(-tile.Left, -tile.Top);
        command.Clip.ApplyTo(_canvas);
        _skia.Draw(command, _canvas);
        _canvas.Restore();
    }

    /// <param name="Hash">The hash of this command and all below it in the tile.</param>
    readonly record struct Layer(int Command, ulong Hash);

    /// <param name="bottom">Room for the pixels of the bottom layers.</param>
    sealed class Tile(SKRectI bounds, uint* bottom)
    {
        List<Layer> _previous = [];
        int _baseCount;
        ulong _baseHash;
        int _frames;

        public SKRectI Bounds => bounds;
        public List<Layer> Layers { get; private set; } = [];
        public bool HasChanged => _frames == 1 || TopHash(Layers) != TopHash(_previous);

        public void Begin()
        {
            (Layers, _previous) = (_previous, Layers);
            Layers.Clear();
            _frames = Math.Min(_frames + 1, 2);
        }

        public void Add(int index, in DrawCommand command)
        {
            if (command.Cover.Contains(bounds))
                Layers.Clear();
            Layers.Add(new(index, DisplayList.Combine(TopHash(Layers), command.Hash)));
        }

        /// <summary>Returns how many bottom layers are the same as in the previous frame.</summary>
        public int CountUnchangedLayers()
        {
            var count = Math.Min(Layers.Count, _previous.Count);
            while (count > 0 && Layers[count - 1].Hash != _previous[count - 1].Hash)
                count--;
            return count;
        }

        /// <summary>Fills the pixels with the saved bottom layers if they still apply, and returns their number.</summary>
        public int RestoreBase(Span<uint> pixels)
        {
            if (_baseCount > 0 && _baseCount <= Layers.Count && Layers[_baseCount - 1].Hash == _baseHash)
            {
                new ReadOnlySpan<uint>(bottom, Area).CopyTo(pixels);
                return _baseCount;
            }
            pixels.Clear();
            return 0;
        }

        public void SaveBase(ReadOnlySpan<uint> pixels, int count)
        {
            pixels.CopyTo(new(bottom, Area));
            _baseCount = count;
            _baseHash = Layers[count - 1].Hash;
        }

        static ulong TopHash(List<Layer> layers) => layers.Count == 0 ? 0 : layers[^1].Hash;
    }
}
