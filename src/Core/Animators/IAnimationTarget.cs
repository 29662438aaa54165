using System.Numerics;

namespace Core.Animators;

/// <summary>The start or end pose of an animation. Angles are in degrees.</summary>
public interface IAnimationTarget
{
    Vector2 LocalPosition { get; }
    Vector2 Position { get; }
    Vector3 LocalEulerAngles { get; }
    Vector3 EulerAngles { get; }
    Vector3 LocalScale { get; }
}

/// <summary>A target whose position is read from a callback on every access.</summary>
public sealed class AnimationTargetFunc(Func<Vector3> position) : IAnimationTarget
{
    public Vector2 LocalPosition => Position;

    public Vector2 Position
    {
        get
        {
            var at = position();
            return new(at.X, at.Y);
        }
    }

    public Vector3 LocalEulerAngles => Vector3.Zero;
    public Vector3 EulerAngles => Vector3.Zero;
    public Vector3 LocalScale => Vector3.One;
}

/// <summary>A target that takes its pose from a scene object.</summary>
/// <param name="realPosition">Whether to follow the object instead of using its initial pose.</param>
public sealed class AnimationTargetTransform(SceneObject transform, bool realPosition = false) : IAnimationTarget
{
    readonly AnimationTargetPoint _start = new(transform);

    public Vector2 LocalPosition => Now.LocalPosition;
    public Vector2 Position => Now.Position;
    public Vector3 LocalEulerAngles => Now.LocalEulerAngles;
    public Vector3 EulerAngles => Now.EulerAngles;
    public Vector3 LocalScale => Now.LocalScale;

    AnimationTargetPoint Now => realPosition && !transform.IsDestroyed ? new(transform) : _start;
}
