namespace Core.UI;

/// <summary>
/// Commands an animator and waits until it reports an event: one of a clip, or the entering or leaving of a state that was given a name
/// for it.
/// </summary>
public sealed class AnimatorAsyncProxy : Component
{
    readonly Dictionary<string, Completion> _waiting = [];
    CancellationTokenSource? _enabled;

    public AnimatorAsyncProxy(StateAnimator animator)
    {
        Animator = animator;
        animator.Entered += state => TriggerEvent(EnterEvents.GetValueOrDefault(state));
        animator.Left += state => TriggerEvent(ExitEvents.GetValueOrDefault(state));
        animator.Fired += TriggerEvent;
    }

    public StateAnimator Animator { get; }

    /// <summary>Events by the states that send them.</summary>
    public Dictionary<string, string> EnterEvents { get; init; } = [];

    /// <inheritdoc cref="EnterEvents"/>
    public Dictionary<string, string> ExitEvents { get; init; } = [];

    public Task Play(string state, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.Play(state), ct);

    public Task SetTrigger(string trigger, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.SetTrigger(trigger), ct);

    public Task SetBool(string name, bool value, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.SetBool(name, value), ct);

    public Task Set(string name, float value, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.Set(name, value), ct);

    /// <summary>
    /// Ends at once when the animator is out of sight, and is cancelled when it gets there. Who waited for the same event goes on.
    /// </summary>
    public async Task Run(string eventName, Action? instruction = null, CancellationToken ct = default)
    {
        if (!Animator.IsActive)
            return;
        TriggerEvent(eventName);
        var reached = _waiting[eventName] = new();
        instruction?.Invoke();
        using var either = CancellationTokenSource.CreateLinkedTokenSource(ct, _enabled?.Token ?? default);
        await reached.AsTask().WaitAsync(either.Token);
    }

    /// <summary>Joins whoever waits for it already.</summary>
    public Task WaitEvent(string eventName, CancellationToken ct = default)
    {
        if (!_waiting.TryGetValue(eventName, out var reached))
            _waiting[eventName] = reached = new();
        return reached.AsTask().WaitAsync(ct);
    }

    /// <summary>An event that nobody waits for is lost.</summary>
    public void TriggerEvent(string? eventName)
    {
        if (eventName != null && _waiting.Remove(eventName, out var reached))
            reached.TrySet();
    }

    protected override void Enabled() => _enabled = new();

    protected override void Disabled() => _enabled?.Cancel();
}
