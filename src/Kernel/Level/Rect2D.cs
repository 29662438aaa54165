using System.Numerics;

namespace Kernel.Level;

/// <summary>An object that covers a part of the field.</summary>
public interface IRect2D
{
    /// <param name="local">Whether to center the rectangle on the origin instead of the object's position.</param>
    Rect2D CreateRect2D(bool local);
}

/// <summary>A rotated rectangle. The angle is counter-clockwise, in radians.</summary>
public readonly struct Rect2D
{
    readonly Vector2 _right,
        _up;
    readonly float _angle;

    public Rect2D(Vector2 center, float width, float height, float angle = 0)
    {
        Center = center;
        Width = width;
        Height = height;
        _angle = angle;
        _right = Rotate(new(width / 2, 0), angle);
        _up = Rotate(new(0, height / 2), angle);
    }

    /// <summary>Creates a rectangle whose center is offset from the pivot around which it turns.</summary>
    public Rect2D(Vector2 pivot, Vector2 offset, float width, float height, float angle)
        : this(pivot + Rotate(offset, angle), width, height, angle) { }

    public Vector2 Center { get; }
    public float Width { get; }
    public float Height { get; }

    /// <summary>The corners, counter-clockwise from the lower left.</summary>
    public Vector2[] Points =>
        [Center - _right - _up, Center + _right - _up, Center + _right + _up, Center - _right + _up];

    /// <summary>Returns whether the point is inside or on the edge.</summary>
    public bool Contains(Vector2 point) => DistanceTo(point) <= 0;

    /// <summary>Returns how far the point lies beyond the nearest side. Inside, the distance is negative.</summary>
    public float DistanceTo(Vector2 point)
    {
        var own = Vector2.Abs(Rotate(point - Center, -_angle));
        return Math.Max(own.X - Width / 2, own.Y - Height / 2);
    }

    /// <summary>Returns whether the rectangles overlap or touch.</summary>
    public bool Intersects(in Rect2D other) =>
        !IsApart(other, GetSeparationAxes()) && !IsApart(other, other.GetSeparationAxes());

    /// <summary>Returns the directions of the two sides. A side without length has the zero vector.</summary>
    public (Vector2 Right, Vector2 Up) GetSeparationAxes() => (DirectionOf(_right), DirectionOf(_up));

    /// <summary>Returns the least and the greatest dot product of a corner with the axis.</summary>
    public (float Min, float Max) ProjectOntoAxis(Vector2 axis)
    {
        var middle = Vector2.Dot(Center, axis);
        return (middle - Reach(axis), middle + Reach(axis));
    }

    /// <summary>Returns an unrotated rectangle of the same size that starts at the first corner.</summary>
    public System.Drawing.RectangleF ToRect() =>
        new(new(Center - _right - _up), new System.Drawing.SizeF(Width, Height));

    /// <summary>Returns the axis-aligned bounding box.</summary>
    public Bounds ToBounds()
    {
        var reach = Vector2.Abs(_right) + Vector2.Abs(_up);
        return new(new(Center - reach, 0), new(Center + reach, 0));
    }

    /// <summary>Returns the bounding box with the margin that the camera keeps around parts of the field.</summary>
    public Bounds ToFieldBounds() =>
        new Rect2D(Center, Width * LevelModel.SEGMENT_SIZE, Height * LevelModel.SEGMENT_SIZE, _angle).ToBounds();

    static Vector2 DirectionOf(Vector2 side) => side.Length() > 0.00001f ? Vector2.Normalize(side) : default;

    bool IsApart(in Rect2D other, (Vector2 Right, Vector2 Up) axes) =>
        IsApart(other, axes.Right) || IsApart(other, axes.Up);

    bool IsApart(in Rect2D other, Vector2 axis) =>
        MathF.Abs(Vector2.Dot(other.Center - Center, axis)) > Reach(axis) + other.Reach(axis);

    float Reach(Vector2 axis) => MathF.Abs(Vector2.Dot(_right, axis)) + MathF.Abs(Vector2.Dot(_up, axis));

    /// <summary>Rotates a vector counter-clockwise by an angle in radians.</summary>
    public static Vector2 Rotate(Vector2 v, float angle)
    {
        if (angle == 0)
            return v;
        var (sin, cos) = MathF.SinCos(angle);
        return new(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }
}
