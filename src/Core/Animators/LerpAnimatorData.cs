using System.Numerics;

namespace Core.Animators;

/// <summary>An object to animate, with its start and end.</summary>
/// <param name="source">The object that moves.</param>
/// <param name="sourceLerp">The start of the path, read on every frame.</param>
public sealed class LerpAnimatorData(
    SceneObject source,
    IAnimationTarget sourceLerp,
    IAnimationTarget target,
    float delay = 0,
    Action? callback = null
)
{
    Vector3? _targetRotation;

    /// <summary>Starts from the object's current pose.</summary>
    public LerpAnimatorData(SceneObject source, IAnimationTarget target, float delay = 0, Action? callback = null)
        : this(source, new AnimationTargetPoint(source), target, delay, callback) { }

    public SceneObject Source => source;
    public IAnimationTarget SourceLerp => sourceLerp;
    public IAnimationTarget Target => target;

    /// <summary>In seconds.</summary>
    public float Delay => delay;

    /// <summary>Called when the object arrives.</summary>
    public Action? Callback => callback;

    public void OverrideTargetRotation(Vector3 rotation) => _targetRotation = rotation;

    public AnimationData TargetToAnimationData(bool local)
    {
        var end = AnimationData.Of(target, local) with { Alpha = 1 };
        return _targetRotation is { } rotation ? end with { Rotation = rotation } : end;
    }
}
