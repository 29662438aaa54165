using System.Numerics;

namespace Core.Animators;

/// <summary>A place to move from or to. Angles are in degrees.</summary>
public interface IAnimationTarget
{
    Vector2 LocalPosition { get; }
    Vector2 Position { get; }
    Vector3 LocalEulerAngles { get; }
    Vector3 EulerAngles { get; }
    Vector3 LocalScale { get; }
}

/// <summary>Wherever the callback says at the moment.</summary>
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

/// <summary>One place for good.</summary>
public sealed class AnimationTargetPoint : IAnimationTarget
{
    public AnimationTargetPoint(Vector3 position)
        : this(position, Vector3.Zero, Vector3.One) { }

    public AnimationTargetPoint(Vector3 position, Vector3 eulerAngle, Vector3 scale)
    {
        Position = LocalPosition = new(position.X, position.Y);
        EulerAngles = LocalEulerAngles = eulerAngle;
        LocalScale = scale;
    }

    /// <summary>Where the object is now.</summary>
    public AnimationTargetPoint(SceneObject transform)
        : this(transform.Position, Euler.Of(transform.Rotation), transform.Scale)
    {
        var world = transform.WorldPose();
        Position = new(world.Position.X, world.Position.Y);
        EulerAngles = Euler.Of(world.Rotation);
    }

    public Vector2 LocalPosition { get; }
    public Vector2 Position { get; }
    public Vector3 LocalEulerAngles { get; }
    public Vector3 EulerAngles { get; }
    public Vector3 LocalScale { get; }
}

/// <summary>An object.</summary>
/// <param name="realPosition">Follows it for as long as it exists. Otherwise, the place where it was at the start counts.</param>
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
