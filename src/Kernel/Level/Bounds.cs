using System.Numerics;

namespace Kernel.Level;

/// <summary>An axis-aligned box in level space.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public Bounds Encapsulate(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds Encapsulate(in Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Creates a square in the XY plane with zero depth.</summary>
    public static Bounds Square(Vector2 center, float size)
    {
        var half = new Vector2(size / 2);
        return new(new(center - half, 0), new(center + half, 0));
    }
}

/// <summary>A model whose area the camera must keep in view.</summary>
public interface IFieldPart
{
    /// <summary>The occupied area, or <c>null</c> while the model is off the field.</summary>
    Bounds? FieldBounds { get; }
}
