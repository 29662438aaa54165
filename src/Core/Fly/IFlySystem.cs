using Core.Animators;

namespace Core.Fly;

/// <summary>
/// Moves one object along a fly animation. The caller owns the object, which is left inactive and reset. Call it once
/// per copy with the copy's index.
/// </summary>
public interface IFlySystem
{
    /// <param name="processors">The steps of the path. If <c>null</c>, nothing happens.</param>
    Task Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        IReadOnlyList<IFlyProcessor>? processors,
        int index = 0,
        CancellationToken ct = default
    );

    /// <exception cref="OperationCanceledException">No animation has this name.</exception>
    Task Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        string animation,
        int index = 0,
        CancellationToken ct = default
    );
}

public static class FlySystemExtensions
{
    /// <summary>Flies between the places that two objects have now.</summary>
    public static Task Play(
        this IFlySystem fly,
        SceneObject instance,
        SceneObject from,
        SceneObject to,
        IReadOnlyList<IFlyProcessor>? processors,
        int index = 0,
        CancellationToken ct = default
    ) => fly.Play(instance, new AnimationTargetPoint(from), new AnimationTargetPoint(to), processors, index, ct);
}
