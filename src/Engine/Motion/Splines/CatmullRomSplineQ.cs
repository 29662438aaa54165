using System.Numerics;

namespace Engine;

/// <summary>A spline of rotations that always takes the shorter arc.</summary>
public sealed class CatmullRomSplineQ : CatmullRom<Quaternion>
{
    static readonly CatmullRomSplineQ Keyless = new([]);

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
        Fill(units, loops, duration, start, AngleIn(is2d));
    }

    /// <summary>Evaluates the curve between the middle two of four keyframes.</summary>
    public static Quaternion Get(
        SplineKey<Quaternion> a,
        SplineKey<Quaternion> b,
        SplineKey<Quaternion> c,
        SplineKey<Quaternion> d,
        float time
    ) => Keyless.Pass(a, b, c, d, time);

    /// <summary>Interpolates linearly over a time span, without clamping, and normalizes the result.</summary>
    public static Quaternion Interpolate(Quaternion a, Quaternion b, float time, float from, float to) =>
        Keyless.Mix(a, b, Fraction(time, from, to));

    /// <summary>Interpolates spherically over a time span, without clamping.</summary>
    public static Quaternion InterpolateS(Quaternion a, Quaternion b, float time, float from, float to) =>
        Keyless.MixNearest(a, b, Fraction(time, from, to));

    /// <summary>Drops each rotation that has the same up vector as the one before it.</summary>
    public static Quaternion[] PreprocessPoints(ReadOnlySpan<Quaternion> rotations, bool is2d) =>
        DropRepeats(rotations, AngleIn(is2d));

    private protected override Quaternion Mix(Quaternion from, Quaternion to, float fraction) =>
        Unit(from + (to - from) * fraction);

    private protected override Quaternion MixNearest(Quaternion from, Quaternion to, float fraction) =>
        Unit(Quaternion.Slerp(from, to, fraction));

    private protected override Quaternion Align(Quaternion value, Quaternion with) =>
        Quaternion.Dot(value, with) < 0 ? -value : value;

    static Quaternion Unit(Quaternion q) => q.Length() < float.Epsilon ? Quaternion.Identity : Quaternion.Normalize(q);

    static Vector3 Up(Quaternion q) => Vector3.Transform(Vector3.UnitY, q);

    static Func<Quaternion, Quaternion, float> AngleIn(bool is2d)
    {
        var plane = is2d ? new Vector3(1, 1, 0) : Vector3.One;
        return (a, b) => Angle(Up(a) * plane, Up(b) * plane);
    }

    static float Angle(Vector3 a, Vector3 b)
    {
        var size = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return size < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / size, -1, 1));
    }
}
