using System.Numerics;

namespace Core.Animators;

/// <summary>A target with a fixed pose.</summary>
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

    /// <summary>Captures the object's current pose.</summary>
    public AnimationTargetPoint(SceneObject transform)
        : this(transform.LocalPosition(), Euler.Of(transform.Rotation), transform.Scale)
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
