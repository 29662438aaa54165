namespace Core.Common;

static class MathAlgorithms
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
}
