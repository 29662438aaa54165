using System.Numerics;
using Core.Animators;

namespace Core.Fly;

/// <inheritdoc cref="IFlySystem"/>
public sealed class FlySystem(FlyAnimations animations) : IFlySystem
{
    public Task Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        string animation,
        int index = 0,
        CancellationToken ct = default
    ) =>
        animations.TryGetAnimation(animation, out var found)
            ? Play(instance, from, to, found.Processors, index, ct)
            : throw new OperationCanceledException($"Animation not found for {animation}");

    public async Task Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        IReadOnlyList<IFlyProcessor>? processors,
        int index = 0,
        CancellationToken ct = default
    )
    {
        if (processors == null)
            return;
        instance.IsActiveSelf = true;
        (AnimationData.Of(from, local: false) with { Alpha = 1 }).ApplyTo(instance, local: false);
        if (instance.Get<IFlyItem>() is { } item)
        {
            var target = to;
            to = new AnimationTargetFunc(() => new(target.Position + item.GetVisualCenter(), 0));
            item.OnFlyStart();
            item.SetOrder(index);
        }
        foreach (var processor in processors.Where(processor => processor.Active))
        {
            from = await processor.Play(instance, from, to, index, ct);
            ct.ThrowIfCancellationRequested();
            if (instance.IsDestroyed)
                throw new OperationCanceledException("The flying object was destroyed");
        }
        instance.IsActiveSelf = false;
        instance.Position = Vector3.Zero;
        instance.Rotation = Quaternion.Identity;
        instance.Scale = Vector3.One;
    }
}
