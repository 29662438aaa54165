using System.Numerics;

namespace Core.Animators;

/// <summary>The pose and opacity of an object at one moment of an animation.</summary>
/// <param name="Rotation">In degrees.</param>
public readonly record struct AnimationData(Vector3 Position, Vector3 Rotation, Vector3 Scale, float Alpha = 1)
{
    /// <param name="local">Whether to use the parent's space instead of world space.</param>
    public static AnimationData Of(SceneObject transform, bool local)
    {
        var pose = local ? transform.LocalPose() : transform.WorldPose();
        return new(pose.Position, Euler.Of(pose.Rotation), transform.Scale, 0);
    }

    /// <inheritdoc cref="Of(SceneObject, bool)"/>
    public static AnimationData Of(IAnimationTarget target, bool local) =>
        local
            ? new(new(target.LocalPosition, 0), target.LocalEulerAngles, target.LocalScale, 0)
            : new(new(target.Position, 0), target.EulerAngles, target.LocalScale, 0);

    public void ApplyTo(SceneObject source, bool local)
    {
        var pose = new Pose(Position, Euler.ToRotation(Rotation), Scale);
        if (local)
            source.SetLocalPose(pose);
        else
        {
            source.Rotation =
                Quaternion.Conjugate(source.Parent?.WorldPose().Rotation ?? Quaternion.Identity) * pose.Rotation;
            source.Scale = Scale;
            source.SetWorldPosition(Position);
        }
        source.Get<ILerpAnimatorAlpha>()?.SetAlpha(Alpha);
    }
}

/// <summary>A component that receives the opacity of the animated object.</summary>
public interface ILerpAnimatorAlpha
{
    void SetAlpha(float value);
}
