using System.Numerics;

namespace Core.Animators;

public enum TimeSource
{
    Time = 0,
    Distance = 1,
}

public enum MotionMode
{
    /// <summary>The position curves are offsets from the straight path.</summary>
    Relative = 0,

    /// <summary>The position curves define the whole path.</summary>
    Absolute = 1,
}

/// <summary>Describes a movement independently of its end points. Curves are sampled at the eased progress.</summary>
public sealed class LerpAnimation
{
    static readonly Curve None = new(new CurveKey(0, 0)),
        Full = new(new CurveKey(0, 1));

    public TimeSource TimeSource { get; init; }

    /// <summary>The duration in seconds, for <see cref="TimeSource.Time"/>.</summary>
    public float Time { get; init; } = 1;

    /// <summary>The speed in units per second, for <see cref="TimeSource.Distance"/>.</summary>
    public float Speed { get; init; } = 1;
    public Func<float, float> Easing { get; init; } = Ease.Linear;

    /// <summary>The upper bound of the random addition, in seconds.</summary>
    public float RandomDelay { get; init; }

    /// <inheritdoc cref="RandomDelay"/>
    public float RandomAdditionalDuration { get; init; }

    public MotionMode MotionMode { get; init; }

    /// <summary>The offset along the path, as a fraction of its length.</summary>
    public Curve PositionCurveX { get; init; } = None;

    /// <summary>The offset to the left of the path, as a fraction of its length.</summary>
    public Curve PositionCurveY { get; init; } = None;
    public Curve PositionCurveZ { get; init; } = None;

    public bool DisableRotation { get; init; }

    /// <summary>Degrees added to the interpolated rotation.</summary>
    public Curve RotationCurveX { get; init; } = None;
    public Curve RotationCurveY { get; init; } = None;
    public Curve RotationCurveZ { get; init; } = None;

    /// <summary>Whether to rotate the shorter way, such as from 350 to 10 degrees through 0.</summary>
    public bool UseNearestRotationX { get; init; }
    public bool UseNearestRotationY { get; init; }
    public bool UseNearestRotationZ { get; init; }

    public bool DisableScale { get; init; }
    public Curve ScaleCurveXY { get; init; } = Full;
    public Curve AlphaCurve { get; init; } = Full;

    /// <summary>Whether a downward path bends to the opposite side.</summary>
    public bool MirrorHorizontal { get; init; } = true;

    /// <summary>Whether a leftward path bends to the opposite side.</summary>
    public bool MirrorVertical { get; init; } = true;

    /// <summary>Returns the side to which a path bends: 1 for the left of its direction, -1 for the right.</summary>
    internal int SideOf(in AnimationData from, in AnimationData to)
    {
        var path = to.Position - from.Position;
        return (path.X < 0 && MirrorVertical) != (path.Y < 0 && MirrorHorizontal) ? -1 : 1;
    }

    /// <param name="side">See <see cref="SideOf"/>.</param>
    internal AnimationData Sample(in AnimationData from, in AnimationData to, float value, int side)
    {
        var path = to.Position - from.Position;
        var straight = Math.Clamp(value, 0, 1);
        var scale = ScaleCurveXY.At(value);
        return new(
            from.Position
                + (MotionMode == MotionMode.Absolute ? Vector3.Zero : path * straight)
                + Bend(path, value, side),
            DisableRotation
                ? from.Rotation
                : new(
                    Turn(from.Rotation.X, to.Rotation.X, UseNearestRotationX) + RotationCurveX.At(value),
                    Turn(from.Rotation.Y, to.Rotation.Y, UseNearestRotationY) + RotationCurveY.At(value),
                    Turn(from.Rotation.Z, to.Rotation.Z, UseNearestRotationZ) + RotationCurveZ.At(value)
                ),
            DisableScale ? from.Scale : from.Scale * new Vector3(scale, scale, 1),
            from.Alpha + AlphaCurve.At(value)
        );

        float Turn(float start, float end, bool isNearest) =>
            start + straight * (isNearest ? MathF.IEEERemainder(end - start, 360) : end - start);
    }

    /// <summary>Returns the offset given by the position curves, rotated into the direction of the path.</summary>
    Vector3 Bend(Vector3 path, float value, int side)
    {
        var bend =
            new Vector3(PositionCurveX.At(value), side * PositionCurveY.At(value), PositionCurveZ.At(value))
            * path.Length();
        return Vector3.Transform(bend, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(path.Y, path.X)));
    }
}
