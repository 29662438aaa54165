using System.Numerics;
using Core.Animators;

namespace Core.Fly;

/// <summary>
/// Moves one object along a fly animation. The caller owns the object, which is left inactive and reset. Call it once
/// per copy with the copy's index; without a start, the object starts where it is.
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

/// <summary>Overloads for end points given as points or as objects, whose pose is read once at the call.</summary>
public static class FlySystemExtensions
{
    extension(IFlySystem fly)
    {
        public Task Play(
            SceneObject instance,
            IAnimationTarget to,
            IReadOnlyList<IFlyProcessor>? processors,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(instance), to, processors, index, ct);

        public Task Play(
            SceneObject instance,
            IAnimationTarget to,
            string animation,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(instance), to, animation, index, ct);

        public Task Play(
            SceneObject instance,
            Vector3 from,
            Vector3 to,
            IReadOnlyList<IFlyProcessor>? processors,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(from), At(to), processors, index, ct);

        public Task Play(
            SceneObject instance,
            Vector3 to,
            IReadOnlyList<IFlyProcessor>? processors,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(instance), At(to), processors, index, ct);

        public Task Play(
            SceneObject instance,
            Vector3 from,
            Vector3 to,
            string animation,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(from), At(to), animation, index, ct);

        public Task Play(
            SceneObject instance,
            Vector3 to,
            string animation,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(instance), At(to), animation, index, ct);

        public Task Play(
            SceneObject instance,
            SceneObject from,
            SceneObject to,
            IReadOnlyList<IFlyProcessor>? processors,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(from), At(to), processors, index, ct);

        public Task Play(
            SceneObject instance,
            SceneObject to,
            IReadOnlyList<IFlyProcessor>? processors,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(instance), At(to), processors, index, ct);

        public Task Play(
            SceneObject instance,
            SceneObject from,
            SceneObject to,
            string animation,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(from), At(to), animation, index, ct);

        public Task Play(
            SceneObject instance,
            SceneObject to,
            string animation,
            int index = 0,
            CancellationToken ct = default
        ) => fly.Play(instance, At(instance), At(to), animation, index, ct);
    }

    static AnimationTargetPoint At(SceneObject transform) => new(transform);

    static AnimationTargetPoint At(Vector3 point) => new(point);
}
