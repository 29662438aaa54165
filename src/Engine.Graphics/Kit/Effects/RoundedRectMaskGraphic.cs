using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A rounded rectangle that is filled with a color and clips its children to its shape.</summary>
public sealed class RoundedRectMaskGraphic : Element, IDrawn
{
    SKPath? _shape;
    Sprite? _fill;
    (Vector2 Size, float Radius, int Segments) _built;

    /// <summary>The corner radius. It is limited to half of the smaller side.</summary>
    public float RadiusPixels
    {
        get;
        set => field = Math.Max(0, value);
    } = 16;

    /// <summary>The number of straight pieces in each corner, from 1 to 32.</summary>
    public int CornerSegments
    {
        get;
        set => field = Math.Clamp(value, 1, 32);
    } = 12;

    /// <summary>The fill. Use <see cref="Color.Clear"/> for a mask only.</summary>
    public Color Color { get; set; } = Color.White;

    public override Vector2? Clip => Vector2.Zero;

    /// <summary>The outline as a path, for clipping.</summary>
    internal SKPath Shape
    {
        get
        {
            Rebuild();
            return _shape!;
        }
    }

    float Radius => Math.Min(RadiusPixels, Math.Min(Size.X, Size.Y) / 2);

    /// <summary>Returns the points of the outline, counter-clockwise from the bottom right corner.</summary>
    public IEnumerable<Vector2> Outline() => Outline(Size, Radius, CornerSegments);

    public void Draw(Painter painter)
    {
        if (Size.X <= 0 || Size.Y <= 0 || Color.A == 0)
            return;
        Rebuild();
        painter.DrawNineSlice(_fill!, Size, Color);
    }

    protected override void Destroyed() => _shape?.Dispose();

    static IEnumerable<Vector2> Outline(Vector2 size, float radius, int segments)
    {
        Vector2[] centers =
        [
            new(size.X - radius, radius),
            size - new Vector2(radius),
            new(radius, size.Y - radius),
            new(radius),
        ];
        for (var corner = 0; corner < centers.Length; corner++)
        for (var i = 0; i <= segments; i++)
        {
            var (sin, cos) = MathF.SinCos((corner - 1 + (float)i / segments) * MathF.PI / 2);
            yield return centers[corner] + new Vector2(cos, sin) * radius;
        }
    }

    static SKPath PathOf(Vector2 size, float radius, int segments)
    {
        using var path = new SKPathBuilder();
        path.AddPoly([.. Outline(size, radius, segments).Select(point => new SKPoint(point.X, point.Y))], true);
        return path.Detach();
    }

    void Rebuild()
    {
        var (radius, segments) = (Radius, CornerSegments);
        if (_shape != null && _built == (Size, radius, segments))
            return;
        _built = (Size, radius, segments);
        _shape?.Dispose();
        _shape = PathOf(Size, radius, segments);
        var inset = Math.Max(1, MathF.Round(radius));
        var side = 2 * inset + 8;
        _fill = new Recipe($"kit.rounded.{inset}.{segments}", new(side, side), 2, inset, (canvas, _) =>
        {
            using var shape = PathOf(new(side), inset, segments);
            canvas.Fill(shape, SKColors.White);
        });
    }
}
