using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>Routines that follow splines of positions, rotations and scales, in scaled time.</summary>
public static class SplineRoutines
{
    /// <summary>Moves through points at a constant speed, before easing is applied.</summary>
    public static IEnumerator SplineP(
        this Loop loop,
        Vector3[] points,
        float seconds,
        Action<Vector3> set,
        Func<float, float>? ease = null,
        bool linearZ = true
    ) => loop.Spline(points, null, null, seconds, (pose, _) => set(pose.Position), ease, linearZ);

    public static IEnumerator SplineR(
        this Loop loop,
        Quaternion[] rotations,
        float seconds,
        Action<Quaternion> set,
        Func<float, float>? ease = null
    ) => loop.Spline(null, rotations, null, seconds, (pose, _) => set(pose.Rotation), ease);

    public static IEnumerator SplineS(
        this Loop loop,
        Vector3[] scales,
        float seconds,
        Action<Vector3> set,
        Func<float, float>? ease = null
    ) => loop.Spline(null, null, scales, seconds, (pose, _) => set(pose.Scale), ease);

    /// <summary>Spreads each given channel over the duration. A duration of 0 ends without a callback.</summary>
    /// <param name="set">Receives the pose and the eased progress.</param>
    public static IEnumerator Spline(
        this Loop loop,
        Vector3[]? positions,
        Quaternion[]? rotations,
        Vector3[]? scales,
        float seconds,
        Action<Pose, float> set,
        Func<float, float>? ease = null,
        bool linearZ = true
    )
    {
        if (seconds <= 0)
            return Array.Empty<object>().GetEnumerator();
        return loop.Spline(
            positions == null ? null : new CatmullRomSpline(positions, seconds, linearZ: linearZ),
            rotations == null ? null : new CatmullRomSplineQ(rotations, seconds),
            scales == null ? null : new CatmullRomSpline(scales, seconds),
            set,
            ease
        );
    }

    /// <summary>
    /// Follows the splines from time 0 to the end of the longest, with one easing over the whole duration. A missing
    /// channel is zero, and scales are never negative.
    /// </summary>
    /// <param name="set">Receives the pose and the eased progress.</param>
    public static IEnumerator Spline(
        this Loop loop,
        CatmullRomSpline? positions,
        CatmullRomSplineQ? rotations,
        CatmullRomSpline? scales,
        Action<Pose, float> set,
        Func<float, float>? ease = null
    )
    {
        var seconds = Math.Max(positions?.Duration ?? 0, Math.Max(rotations?.Duration ?? 0, scales?.Duration ?? 0));
        return loop.Interpolate(0f, 1, seconds, Report, ease);

        void Report(float eased)
        {
            var progress = Math.Clamp(eased, 0, 1);
            var time = progress * seconds;
            var scale = Vector3.Max(scales?.Get(time) ?? default, Vector3.Zero);
            set(new(positions?.Get(time) ?? default, rotations?.Get(time) ?? default, scale), progress);
        }
    }
}
