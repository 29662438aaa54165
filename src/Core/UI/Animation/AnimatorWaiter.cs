namespace Core.UI;

/// <summary>Waits until an animator has come to a state.</summary>
public sealed class AnimatorWaiter(StateAnimator animator) : Component
{
    public void SetTrigger(string trigger) => animator.SetTrigger(trigger);

    /// <summary>Only a change into the state counts. The time running out is an ordinary end, too.</summary>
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
