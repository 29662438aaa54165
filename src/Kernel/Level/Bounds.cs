using System.Numerics;

namespace Kernel.Level;

/// <summary>A box in the level's space.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public Bounds Encapsulate(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds Encapsulate(in Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>A square that stands upright, without depth.</summary>
    public static Bounds Square(Vector2 center, float size)
    {
        var half = new Vector2(size / 2);
        return new(new(center - half, 0), new(center + half, 0));
    }
}

/// <summary>Something that the view must show whole.</summary>
public interface IFieldPart
{
    /// <summary>Nothing while it is off the field.</summary>
    Bounds? FieldBounds { get; }
}
