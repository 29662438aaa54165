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
