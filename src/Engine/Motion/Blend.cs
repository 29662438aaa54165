using System.Numerics;

namespace Engine;

/// <summary>Interpolates values of a type. Progress outside 0 to 1 extrapolates, except for colors.</summary>
static class Blend<T>
{
    public static Func<T, T, float, T> Values { get; } =
        (Func<T, T, float, T>?)Find() ?? throw new NotSupportedException($"{typeof(T).Name} cannot be interpolated");

    static Delegate? Find()
    {
        if (typeof(T) == typeof(float))
            return (float a, float b, float t) => a + (b - a) * t;
        if (typeof(T) == typeof(int))
            return (int a, int b, float t) => a + (int)((b - a) * t);
        if (typeof(T) == typeof(Vector2))
            return (Vector2 a, Vector2 b, float t) => a + (b - a) * t;
        if (typeof(T) == typeof(Vector3))
            return (Vector3 a, Vector3 b, float t) => a + (b - a) * t;
        if (typeof(T) == typeof(Quaternion))
            return Quaternion.Slerp;
        if (typeof(T) == typeof(Color))
            return (Color a, Color b, float t) => Color.Lerp(a, b, Math.Clamp(t, 0, 1));
        return null;
    }
}
