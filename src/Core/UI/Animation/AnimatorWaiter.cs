namespace Core.UI;

/// <summary>Waits for an animator to enter a state.</summary>
public sealed class AnimatorWaiter(StateAnimator animator) : Component
{
    public void SetTrigger(string trigger) => animator.SetTrigger(trigger);

    /// <summary>Completes when the animator changes into the state, or when the duration has passed.</summary>
    public async Task WaitState(string state, float duration, CancellationToken ct = default)
    {
        var loop = animator.Object.Scene!.Loop;
        var end = loop.Frame.Time + duration;
        var last = animator.Current;
        await loop.Until(() => loop.Frame.Time > end || Enters(), ct);
        await loop.NextFrame(ct);

        bool Enters()
        {
            var before = last;
            last = animator.Current;
            return last != before && last == state;
        }
    }
}
