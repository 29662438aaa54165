using System.Numerics;

namespace Core.Common;

public static class MathAlgorithms
{
    public static long Max(IEnumerable<long> values) => values.DefaultIfEmpty().Max();

    /// <summary>Returns any 64-bit value, including negative ones.</summary>
    public static long NextInt64(Random random)
    {
        Span<byte> bytes = stackalloc byte[8];
        random.NextBytes(bytes);
        return System.Buffers.Binary.BinaryPrimitives.ReadInt64LittleEndian(bytes);
    }

    /// <summary>Interpolates from 0 to 1 between the bounds, with zero slope at both.</summary>
    public static float SmoothStep(float min, float max, float value)
    {
        var t = Math.Clamp((value - min) / (max - min), 0, 1);
        return t * t * (3 - 2 * t);
    }

    public static float InOutCubic(float value)
    {
        var v = Math.Clamp(value, 0, 1);
        return v < 0.5f ? 4 * v * v * v : 1 + MathF.Pow(2 * v - 2, 3) / 2;
    }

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
