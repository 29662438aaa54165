namespace Core.Common;

public static class BoundsExtension
{
    /// <summary>Returns the box that encloses this one after rotating it about its center.</summary>
    public static Bounds RotateAroundAxis(this Bounds bounds, float degrees, Vector3 axis)
    {
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), float.DegreesToRadians(degrees));
        var half = bounds.Size / 2;
        var extents = Extent(Vector3.UnitX) + Extent(Vector3.UnitY) + Extent(Vector3.UnitZ);
        return new(bounds.Center - extents, bounds.Center + extents);

        Vector3 Extent(Vector3 edge) => Vector3.Abs(Vector3.Transform(edge * half, rotation));
    }

    /// <summary>Rotates a point counter-clockwise about the Z axis through the origin.</summary>
    public static Vector3 RotateAroundCenter(this Vector3 point, float degrees) =>
        Vector3.Transform(point, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees)));
}
