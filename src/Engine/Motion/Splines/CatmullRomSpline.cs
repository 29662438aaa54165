using System.Numerics;

namespace Engine;

/// <summary>A curve through points.</summary>
public sealed class CatmullRomSpline : CatmullRom<Vector3>
{
    static readonly CatmullRomSpline Keyless = new([]);

    readonly bool _linearZ;

    /// <param name="linearZ">Interpolates z linearly between points.</param>
    public CatmullRomSpline(IEnumerable<SplineKey<Vector3>> keys, bool loops = false, bool linearZ = false)
    {
        _linearZ = linearZ;
        Fill(keys, loops);
    }

    /// <param name="is2d">Ignores z in the distances that determine the keyframe times.</param>
    public CatmullRomSpline(
        ReadOnlySpan<Vector3> points,
        float duration,
        float start = 0,
        bool loops = false,
        bool is2d = true,
        bool linearZ = false
    )
    {
        _linearZ = linearZ;
        Fill(points, loops, duration, start, DistanceIn(is2d));
    }

    /// <summary>Evaluates the curve between the middle two of four keyframes.</summary>
    public static Vector3 Get(
        SplineKey<Vector3> a,
        SplineKey<Vector3> b,
        SplineKey<Vector3> c,
        SplineKey<Vector3> d,
        float time
    ) => Keyless.Pass(a, b, c, d, time);

    /// <summary>Interpolates over a time span, without clamping. An empty span gives the second point.</summary>
    public static Vector3 Interpolate(Vector3 a, Vector3 b, float time, float from, float to) =>
        Keyless.Mix(a, b, Fraction(time, from, to));

    /// <summary>Interpolates x and y over a time span, and keeps the first point's z.</summary>
    public static Vector3 InterpolateXY(Vector3 a, Vector3 b, float time, float from, float to) =>
        Interpolate(a, b, time, from, to) with
        {
            Z = a.Z,
        };

    /// <summary>Drops each point that repeats the one before it.</summary>
    public static Vector3[] PreprocessPoints(ReadOnlySpan<Vector3> points, bool is2d) =>
        DropRepeats(points, DistanceIn(is2d));

    private protected override Vector3 Mix(Vector3 from, Vector3 to, float fraction) => from + (to - from) * fraction;

    private protected override Vector3 Pass(
        in SplineKey<Vector3> a,
        in SplineKey<Vector3> b,
        in SplineKey<Vector3> c,
        in SplineKey<Vector3> d,
        float time
    )
    {
        var point = base.Pass(a, b, c, d, time);
        if (_linearZ)
            point.Z = b.Value.Z + (c.Value.Z - b.Value.Z) * Fraction(time, b.Time, c.Time);
        return point;
    }

    static Func<Vector3, Vector3, float> DistanceIn(bool is2d) =>
        is2d ? static (a, b) => Vector2.Distance(a.AsVector2(), b.AsVector2()) : Vector3.Distance;
}
