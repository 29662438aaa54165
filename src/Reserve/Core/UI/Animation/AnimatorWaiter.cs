namespace Core.UI;

/// <summary>Waits for an animator to enter a state.</summary>
public sealed class AnimatorWaiter(StateAnimator animator) : Component
{
    string? _state,
        _entered;

    public void SetTrigger(string trigger) => animator.SetTrigger(trigger);

    /// <summary>
    /// Completes when the animator changes into the state, or when the duration has passed. A change in the frame in
    /// which the wait begins counts.
    /// </summary>
    public async Task WaitState(string state, float duration, CancellationToken ct = default)
    {
        var loop = animator.Object.Scene!.Loop;
        var end = loop.Frame.Time + duration;
        await loop.Until(() => loop.Frame.Time > end || _entered == state, ct);
        await loop.NextFrame(ct);
    }

    protected override void Added() => _state = animator.Current;

    protected override void Update(float dt)
    {
        _entered = animator.Current == _state ? null : animator.Current;
        _state = animator.Current;
    }
}
