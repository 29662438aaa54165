using System.Numerics;

namespace Engine;

/// <summary>A curve through points.</summary>
public sealed class CatmullRomSpline : CatmullRom<Vector3>
{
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
        Fill(
            points,
            loops,
            duration,
            start,
            is2d ? static (a, b) => Vector2.Distance(a.AsVector2(), b.AsVector2()) : Vector3.Distance
        );
    }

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
}
