using System.Numerics;

namespace Core.Animators;

/// <summary>Moves one object along a path whose start and end may also move.</summary>
public class LerpAnimator : IDisposable
{
    Tween? _animator;

    public LerpAnimation? Animation { get; set; }

    /// <summary>Whether starting an animation completes the one still running.</summary>
    public bool StopPrevious { get; set; } = true;

    public void SetAnimation(LerpAnimation? animation) => Animation = animation;

    /// <param name="complete">Whether to jump to the end first.</param>
    public virtual void Stop(bool complete = true) => _animator?.Kill(complete);

    public void Kill() => Stop(complete: false);

    public virtual void Dispose()
    {
        Stop();
        GC.SuppressFinalize(this);
    }

    /// <summary>Plays the animation. Cancellation jumps to its end.</summary>
    public virtual Task Play(LerpAnimatorData data, bool local = false, CancellationToken ct = default)
    {
        if (!CanPlay())
            return Task.CompletedTask;
        var (seconds, delay) = RollTiming(data);
        var move = new Sequence { Target = data.Source };
        if (data.Delay + delay > 0)
            move.Append(
                new Tween(data.Delay + delay, _ => data.Source.SetWorldPosition(new(data.SourceLerp.Position, 0)))
            );
        move.Append(Move(data, () => AnimationData.Of(data.SourceLerp, local), seconds, 0, local));
        if (data.Callback != null)
            move.Append(data.Callback);
        return Run(_animator = move, data, ct);
    }

    /// <summary>Returns the duration in seconds, without the random addition.</summary>
    public float GetDuration(SceneObject source, IAnimationTarget target) =>
        Animation!.TimeSource == TimeSource.Distance
            ? (source.WorldPosition() - new Vector3(target.Position, 0)).Length() / Animation.Speed
            : Animation.Time;

    /// <summary>Returns the pose between two others at an eased progress value.</summary>
    public AnimationData Sample(in AnimationData from, in AnimationData to, float value) =>
        Animation!.Sample(from, to, value, Animation.SideOf(from, to));

    /// <summary>Applies a pose and its opacity to an object.</summary>
    public static void Animate(in AnimationData data, SceneObject source, bool local = false) =>
        data.ApplyTo(source, local);

    private protected bool CanPlay()
    {
        if (Animation == null)
            Log.Warning("[Lerp Animator] Animation is not set!");
        else if (StopPrevious)
            Stop();
        return Animation != null;
    }

    private protected (float Seconds, float Delay) RollTiming(LerpAnimatorData data)
    {
        var seconds =
            GetDuration(data.Source, data.Target) + SharedRandom.Range(0f, 1) * Animation!.RandomAdditionalDuration;
        return (seconds, SharedRandom.Range(0f, 1) * Animation.RandomDelay);
    }

    private protected Tween Move(
        LerpAnimatorData data,
        Func<AnimationData> from,
        float seconds,
        float delay,
        bool local
    )
    {
        var animation = Animation!;
        int? side = null;
        return new(seconds, Show, animation.Easing) { Delay = delay, Target = data.Source };

        void Show(float t)
        {
            var (start, end) = (from(), data.TargetToAnimationData(local));
            // If the target passes above or below the object, the path must not turn over to its other side.
            side ??= animation.SideOf(start, end);
            animation.Sample(start, end, t, side.Value).ApplyTo(data.Source, local);
        }
    }

    private protected static async Task Run(Tween move, LerpAnimatorData first, CancellationToken ct)
    {
        first.Source.Scene!.Loop.Tweens.Start(move);
        using (ct.UnsafeRegister(static move => ((Tween)move!).Kill(toEnd: true), move))
            await move.Ended;
    }
}
