using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>Routines that pass an animated value to a callback every frame, in scaled time.</summary>
public static class MotionRoutines
{
    /// <summary>
    /// Interpolates between two values and ends exactly at <paramref name="to"/>, immediately if the duration is 0.
    /// </summary>
    public static IEnumerator Interpolate<T>(
        this Loop loop,
        T from,
        T to,
        float seconds,
        Action<T> set,
        Func<float, float>? ease = null
    )
    {
        ease ??= Ease.OutQuad;
        for (var time = 0f; time < seconds; time += loop.Frame.Delta)
        {
            set(Blend<T>.Values(from, to, ease(time / seconds)));
            yield return null;
        }
        set(to);
    }

    /// <summary>Follows a curve from time 0 to its end, with one easing over the whole duration.</summary>
    public static IEnumerator Spline<T>(
        this Loop loop,
        CatmullRom<T> curve,
        Action<T> set,
        Func<float, float>? ease = null
    )
        where T : struct
    {
        ease ??= Ease.OutQuad;
        for (var time = 0f; time < curve.Duration; time += loop.Frame.Delta)
        {
            set(curve.Get(Math.Clamp(ease(time / curve.Duration), 0, 1) * curve.Duration));
            yield return null;
        }
        set(curve.Get(curve.Duration));
    }

    /// <summary>Produces offsets in the XY plane that go from zero through random points back to zero.</summary>
    /// <param name="vibrato">The number of segments per second.</param>
    public static IEnumerator SimpleShake(
        this Loop loop,
        Vector2 strength,
        float seconds,
        float vibrato,
        Action<Vector3> set,
        Random random,
        Func<float, float>? ease = null
    )
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(seconds);
        ease ??= Ease.OutQuad;
        var legs = (int)Math.Clamp(seconds * vibrato, 2, 1000);
        var points = new Vector2[legs + 1];
        for (var i = 1; i < legs; i++)
            points[i] = RandomDirection(random) * strength;

        for (var time = 0f; time < seconds; time += loop.Frame.Delta)
        {
            var at = time / seconds * legs;
            var leg = Math.Min((int)at, legs - 1);
            set(new(Vector2.Lerp(points[leg], points[leg + 1], Math.Clamp(ease(at - leg), 0, 1)), 0));
            yield return null;
        }
        set(Vector3.Zero);
    }

    /// <summary>Returns a random point on the unit sphere, projected onto the XY plane.</summary>
    static Vector2 RandomDirection(Random random)
    {
        var z = random.NextSingle() * 2 - 1;
        var turn = random.NextSingle() * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        return new Vector2(cos, sin) * MathF.Sqrt(1 - z * z);
    }
}
