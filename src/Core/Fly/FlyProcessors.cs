using System.Numerics;
using Core.Animators;

namespace Core.Fly;

/// <summary>One step of a flight. It keeps no state, so one instance serves any number of flights.</summary>
public interface IFlyProcessor
{
    bool Active { get; }

    /// <returns>The point at which the next step starts.</returns>
    Task<IAnimationTarget> Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        int index,
        CancellationToken ct
    );
}

/// <summary>Moves the object to the target.</summary>
public class LerpFlyProcessor(LerpAnimation animation) : IFlyProcessor
{
    public bool Active { get; init; } = true;

    /// <summary>
    /// The range of the start delay in seconds. It is multiplied by the copy's index unless it is fixed.
    /// </summary>
    public RangeFloat Delay { get; init; } = new();
    public bool FixedDelay { get; init; }

    public virtual async Task<IAnimationTarget> Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        int index,
        CancellationToken ct
    )
    {
        using var animator = new LerpAnimator { Animation = animation };
        await animator.Play(new(instance, from, to, Delay.Random() * (FixedDelay ? 1 : index)), ct: ct);
        return to;
    }
}

/// <summary>Moves the object by a random offset from its start, for the burst before a flight.</summary>
public sealed class OffsetFlyProcessor(LerpAnimation animation) : LerpFlyProcessor(animation)
{
    public RangeFloat RangeX { get; init; } = new();
    public RangeFloat RangeY { get; init; } = new();

    public override Task<IAnimationTarget> Play(
        SceneObject instance,
        IAnimationTarget from,
        IAnimationTarget to,
        int index,
        CancellationToken ct
    )
    {
        var offset = new Vector2(RangeX.Random(), RangeY.Random());
        return base.Play(instance, from, new AnimationTargetFunc(() => new(from.Position + offset, 0)), index, ct);
    }
}
