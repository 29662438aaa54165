using System.Numerics;

namespace Core.Animators;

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
