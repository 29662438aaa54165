namespace Core.UI;

/// <summary>
/// Sends a command to an animator and waits for an event, raised by a clip or by entering or leaving a state.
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

    /// <summary>Maps state names to the events they raise.</summary>
    public Dictionary<string, string> EnterEvents { get; init; } = [];

    /// <inheritdoc cref="EnterEvents"/>
    public Dictionary<string, string> ExitEvents { get; init; } = [];

    public Task Wait(string eventName, CancellationToken ct = default) => Run(eventName, null, ct);

    public Task Play(string state, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.Play(state), ct);

    public Task SetTrigger(string trigger, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.SetTrigger(trigger), ct);

    public Task SetBool(string name, bool value, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.SetBool(name, value), ct);

    public Task SetInteger(string name, int value, string eventName, CancellationToken ct = default) =>
        SetFloat(name, value, eventName, ct);

    public Task SetFloat(string name, float value, string eventName, CancellationToken ct = default) =>
        Run(eventName, () => Animator.Set(name, value), ct);

    /// <summary>
    /// Runs the instruction and waits for the event, releasing any earlier waiter for it. Completes immediately if the
    /// animator is inactive, and is cancelled if it becomes inactive.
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

    /// <summary>Waits for the event together with any earlier waiters.</summary>
    public Task WaitEvent(string eventName, CancellationToken ct = default)
    {
        if (!_waiting.TryGetValue(eventName, out var reached))
            _waiting[eventName] = reached = new();
        return reached.AsTask().WaitAsync(ct);
    }

    /// <summary>Raises the event. It is not remembered if nothing is waiting for it.</summary>
    public void TriggerEvent(string? eventName)
    {
        if (eventName != null && _waiting.Remove(eventName, out var reached))
            reached.TrySet();
    }

    protected override void Enabled() => _enabled = new();

    protected override void Disabled() => _enabled?.Cancel();
}
