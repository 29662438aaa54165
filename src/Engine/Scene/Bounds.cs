using System.Numerics;

namespace Engine;

/// <summary>An axis-aligned box.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    /// <summary>Returns the smallest box that contains all points, of which there must be at least one.</summary>
    public static Bounds Around(params ReadOnlySpan<Vector3> points)
    {
        var bounds = new Bounds(points[0], points[0]);
        foreach (var point in points)
            bounds = bounds.Encapsulate(point);
        return bounds;
    }

    public Bounds Encapsulate(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds Encapsulate(in Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Creates a square in the XY plane with zero depth.</summary>
    public static Bounds Square(Vector2 center, float size)
    {
        var half = new Vector2(size / 2);
        return new(new(center - half, 0), new(center + half, 0));
    }
}
