namespace Core.Common;

public static class AnimationsHelper
{
    /// <summary>
    /// Returns the rotation about Z that aligns an object's up axis with a path at its middle point.
    /// </summary>
    /// <param name="weight">The first segment's share of the path's length.</param>
    public static Quaternion GetMiddleRotation(Vector3 a, Vector3 b, Vector3 c, out float weight)
    {
        Vector2 first = new(b.X - a.X, b.Y - a.Y),
            second = new(c.X - b.X, c.Y - b.Y);
        var way = first.Length() + second.Length();
        weight = way > 0 ? first.Length() / way : 0;
        return Quaternion.Slerp(Along(first), Along(second), weight);

        static Quaternion Along(Vector2 way) =>
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X) - MathF.PI / 2);
    }

    /// <inheritdoc cref="GetMiddleRotation(Vector3, Vector3, Vector3, out float)"/>
    public static Quaternion GetMiddleRotation(Vector3 a, Vector3 b, Vector3 c) => GetMiddleRotation(a, b, c, out _);
}
