using System.Numerics;

namespace Core.Animators;

public enum TimeSource
{
    Time = 0,
    Distance = 1,
}

public enum MotionMode
{
    /// <summary>The curves lead away from the straight way.</summary>
    Relative = 0,

    /// <summary>The curves are the way.</summary>
    Absolute = 1,
}

/// <summary>The shape of a move, whatever moves and wherever to. Curves run over its eased progress, which may leave 0 to 1.</summary>
public sealed class LerpAnimation
{
    static readonly Curve None = new(new CurveKey(0, 0)),
        Full = new(new CurveKey(0, 1));

    public TimeSource TimeSource { get; init; }

    /// <summary>Seconds, unless the distance decides.</summary>
    public float Time { get; init; } = 1;

    /// <summary>Units a second, if it does.</summary>
    public float Speed { get; init; } = 1;
    public Func<float, float> Easing { get; init; } = Ease.Linear;

    /// <summary>At most, in seconds.</summary>
    public float RandomDelay { get; init; }

    /// <inheritdoc cref="RandomDelay"/>
    public float RandomAdditionalDuration { get; init; }

    public MotionMode MotionMode { get; init; }

    /// <summary>Along the way, in parts of its length.</summary>
    public Curve PositionCurveX { get; init; } = None;

    /// <summary>Across it, to the left.</summary>
    public Curve PositionCurveY { get; init; } = None;
    public Curve PositionCurveZ { get; init; } = None;

    public bool DisableRotation { get; init; }

    /// <summary>In degrees, on top of the turn from start to end.</summary>
    public Curve RotationCurveX { get; init; } = None;
    public Curve RotationCurveY { get; init; } = None;
    public Curve RotationCurveZ { get; init; } = None;

    /// <summary>From 350 to 10 degrees by way of 0.</summary>
    public bool UseNearestRotationX { get; init; }
    public bool UseNearestRotationY { get; init; }
    public bool UseNearestRotationZ { get; init; }

    public bool DisableScale { get; init; }
    public Curve ScaleCurveXY { get; init; } = Full;
    public Curve AlphaCurve { get; init; } = Full;

    /// <summary>A way down bends to the other side.</summary>
    public bool MirrorHorizontal { get; init; } = true;

    /// <summary>A way to the left bends to the other side.</summary>
    public bool MirrorVertical { get; init; } = true;

    internal AnimationData Sample(in AnimationData from, in AnimationData to, float value)
    {
        var way = to.Position - from.Position;
        var straight = Math.Clamp(value, 0, 1);
        var scale = ScaleCurveXY.At(value);
        return new(
            from.Position + (MotionMode == MotionMode.Absolute ? Vector3.Zero : way * straight) + Bend(way, value),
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

    /// <summary>How far the curves lead away, turned into the direction of the way.</summary>
    Vector3 Bend(Vector3 way, float value)
    {
        var side = (way.X < 0 && MirrorVertical) != (way.Y < 0 && MirrorHorizontal) ? -1 : 1;
        var bend =
            new Vector3(PositionCurveX.At(value), side * PositionCurveY.At(value), PositionCurveZ.At(value))
            * way.Length();
        return Vector3.Transform(bend, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X)));
    }
}
