using System.Numerics;

namespace Engine;

/// <summary>A spline of rotations that always takes the shorter arc.</summary>
public sealed class CatmullRomSplineQ : CatmullRom<Quaternion>
{
    public CatmullRomSplineQ(IEnumerable<SplineKey<Quaternion>> keys, bool loops = false) =>
        Fill(keys.Select(static key => key with { Value = Unit(key.Value) }), loops);

    /// <summary>Assigns times in proportion to the angles between the rotated up vectors.</summary>
    /// <param name="is2d">Measures the angles in the XY plane.</param>
    public CatmullRomSplineQ(
        ReadOnlySpan<Quaternion> rotations,
        float duration,
        float start = 0,
        bool loops = false,
        bool is2d = true
    )
    {
        var units = new Quaternion[rotations.Length];
        for (var i = 0; i < units.Length; i++)
            units[i] = Unit(rotations[i]);
        var plane = is2d ? new Vector3(1, 1, 0) : Vector3.One;
        Fill(units, loops, duration, start, (a, b) => Angle(Up(a) * plane, Up(b) * plane));
    }

    private protected override Quaternion Mix(Quaternion from, Quaternion to, float fraction) =>
        Unit(from + (to - from) * fraction);

    private protected override Quaternion MixNearest(Quaternion from, Quaternion to, float fraction) =>
        Unit(Quaternion.Slerp(from, to, fraction));

    private protected override Quaternion Align(Quaternion value, Quaternion with) =>
        Quaternion.Dot(value, with) < 0 ? -value : value;

    static Quaternion Unit(Quaternion q) => q.Length() < float.Epsilon ? Quaternion.Identity : Quaternion.Normalize(q);

    static Vector3 Up(Quaternion q) => Vector3.Transform(Vector3.UnitY, q);

    static float Angle(Vector3 a, Vector3 b)
    {
        var size = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return size < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / size, -1, 1));
    }
}
