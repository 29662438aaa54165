using System.Numerics;
using Engine.Graphics;
using Game.Art;
using SkiaSharp;

namespace Game.Meta.Building;

/// <summary>All standing blocks as one picture. Only the surroundings of changed cells are painted again.</summary>
sealed class StagePicture : IDisposable
{
    /// <summary>Design units per unit of <see cref="StageArt"/>.</summary>
    public const float Scale = 1.2f;

    /// <summary>Where the world's origin lies in the picture.</summary>
    static readonly Vector2 Origin = new(410, 910);

    readonly StagePainter _painter = new();
    readonly CachedPicture _picture;
    Dictionary<Vector3Int, BlockLook> _blocks = [],
        _previous = [];
    CellGrid _cells;

    public StagePicture() => _picture = new(new(820, 1130), Paint);

    public int PaintCount => _picture.PaintCount;

    /// <summary>Replaces the blocks. Of two in one cell, the first is shown.</summary>
    public void Show(CellGrid cells, IEnumerable<(Vector3Int Cell, BlockLook Look)> blocks)
    {
        (_blocks, _previous) = (_previous, _blocks);
        _blocks.Clear();
        foreach (var (cell, look) in blocks)
            _blocks.TryAdd(cell, look);
        if (cells != _cells)
            _picture.Invalidate();
        _cells = cells;
        InvalidateChanges(_blocks, _previous);
        InvalidateChanges(_previous, _blocks);
    }

    /// <summary>Draws the picture with the world's origin at the painter's origin, in design units.</summary>
    public void Draw(Painter painter) => painter.Draw(_picture, -Origin);

    public void Dispose()
    {
        _picture.Dispose();
        _painter.Dispose();
    }

    void InvalidateChanges(Dictionary<Vector3Int, BlockLook> blocks, Dictionary<Vector3Int, BlockLook> others)
    {
        var toPicture = SKMatrix.CreateScaleTranslation(Scale, Scale, Origin.X, Origin.Y);
        // A block also shades the neighbors in front of it.
        var reach = StageArt.HalfWidth * _cells.Zoom;
        foreach (var (cell, look) in blocks)
            if (!others.TryGetValue(cell, out var other) || other != look)
                _picture.Invalidate(toPicture.MapRect(StagePainter.BoundsOf(_cells, cell).Grown(reach)));
    }

    void Paint(SKCanvas canvas)
    {
        canvas.Translate(Origin.X, Origin.Y);
        canvas.Scale(Scale);
        _painter.Paint(canvas, _cells, _blocks);
    }
}

/// <summary>Paints blocks from back to front. Each look is rendered once and then copied.</summary>
sealed class StagePainter : IDisposable
{
    /// <summary>What a block covers around the center of its floor.</summary>
    static readonly SKRect Box = new(-34, -42, 34, 18);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly Dictionary<object, SKImage> _images = [];
    float _scale;

    public static SKRect BoundsOf(CellGrid cells, Vector3Int cell)
    {
        var at = CellGrid.Project(cells.GetCellCenterWorld(cell));
        return SKMatrix.CreateScaleTranslation(cells.Zoom, cells.Zoom, at.X, at.Y).MapRect(Box);
    }

    public void Paint(SKCanvas canvas, CellGrid cells, Dictionary<Vector3Int, BlockLook> blocks)
    {
        var scale = canvas.TotalMatrix.ScaleX * cells.Zoom;
        if (scale != _scale)
            Dispose();
        _scale = scale;
        var clip = canvas.LocalClipBounds;
        var visible = blocks.Keys.Where(cell => clip.IntersectsWith(BoundsOf(cells, cell)) && !IsCovered(cell));
        foreach (var cell in visible.OrderBy(cell => (cell.X + cell.Z, cell.Y, cell.X)))
        {
            var look = blocks[cell];
            Draw(cell, look, () => BuildingArt.Block(look));
            if (!IsSolid(cell, 0, 0, 0))
                continue;
            if (IsSolid(cell, -1, 1, 0))
                Draw(cell, "left", () => StageArt.Shade(fromLeft: true));
            if (IsSolid(cell, 0, 1, -1))
                Draw(cell, "right", () => StageArt.Shade(fromLeft: false));
        }

        bool IsCovered(Vector3Int cell) => IsSolid(cell, 1, 0, 0) && IsSolid(cell, 0, 1, 0) && IsSolid(cell, 0, 0, 1);

        bool IsSolid(Vector3Int cell, int x, int y, int z) =>
            blocks.GetValueOrDefault(new(cell.X + x, cell.Y + y, cell.Z + z))
                is { Form: MetaBuildingFormType.Box, Color: not null };

        void Draw(Vector3Int cell, object key, Func<Recipe> recipe)
        {
            if (!_images.TryGetValue(key, out var image))
                _images[key] = image = Render(recipe());
            canvas.DrawImage(image, BoundsOf(cells, cell), Smooth);
        }
    }

    public void Dispose()
    {
        foreach (var image in _images.Values)
            image.Dispose();
        _images.Clear();
    }

    /// <summary>Renders at twice the size, since the copies fall between pixels.</summary>
    SKImage Render(Recipe recipe)
    {
        var (width, height) = ((int)MathF.Ceiling(Box.Width * _scale * 2), (int)MathF.Ceiling(Box.Height * _scale * 2));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Scale(width / Box.Width, height / Box.Height);
        surface.Canvas.Put(recipe, -Box.Left, -Box.Top);
        return surface.Snapshot();
    }
}
