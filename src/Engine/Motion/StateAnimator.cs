namespace Engine;

/// <summary>A small state machine of animations, driven by triggers, flags and numbers.</summary>
public sealed class StateAnimator : Component
{
    readonly Dictionary<string, AnimatorState> _states = [];
    readonly List<AnimatorTransition> _transitions = [];
    readonly Dictionary<string, float> _parameters = [];
    AnimatorState? _current,
        _default;
    double _time;

    public string? Current => _current?.Name;

    /// <summary>The length of the current state in seconds.</summary>
    public float Length => _current?.Seconds ?? 0;

    public bool IsLooping => _current is { Loops: true };

    /// <summary>How many times the current state has played, including the fraction of the current round.</summary>
    public double Rounds => _current is { Seconds: > 0 } ? _time / _current.Seconds : 1;

    public float Speed { get; set; } = 1;
    public bool IsUnscaled { get; set; }

    /// <summary>Whether the current state has played to its end at least once.</summary>
    public bool IsPlayed => _current == null || _time >= _current.Seconds;

    public event Action<string>? Entered,
        Left,
        Fired;

    /// <summary>Adds a state. The first state added starts playing immediately.</summary>
    public StateAnimator With(AnimatorState state)
    {
        _states.Add(state.Name, state);
        _default ??= state;
        if (_current == null)
            Play(state.Name);
        return this;
    }

    public StateAnimator With(AnimatorTransition transition)
    {
        _transitions.Add(transition);
        return this;
    }

    public bool Has(string state) => _states.ContainsKey(state);

    /// <summary>Plays a state from its start and applies its first frame immediately.</summary>
    public void Play(string state)
    {
        if (!_states.TryGetValue(state, out var next))
        {
            Log.Warning($"[Animator] '{(HasObject ? Object.Name : "?")}' has no state '{state}'");
            return;
        }
        if (_current != null)
            Left?.Invoke(_current.Name);
        _current = next;
        _time = 0;
        next.Pose(0);
        Entered?.Invoke(next.Name);
        Fire(next, -1, 0);
    }

    /// <summary>Clears all parameters and restarts the first state added.</summary>
    public void Reset()
    {
        _parameters.Clear();
        if (_default != null)
            Play(_default.Name);
    }

    public void SetTrigger(string name) => Set(name, 1);

    /// <summary>Clears the triggers that no transition has consumed yet.</summary>
    public void ResetTriggers()
    {
        foreach (var transition in _transitions)
            if (transition is { Parameter: { } name, Test: null })
                _parameters.Remove(name);
    }

    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);

    public void Set(string name, float value)
    {
        _parameters[name] = value;
        Follow();
    }

    /// <summary>Completes when the current state has played to its end or has been left.</summary>
    public Task UntilPlayed(CancellationToken ct = default)
    {
        var state = _current;
        return Object.Scene!.Loop.Until(() => IsPlayed || _current != state || IsDestroyed, ct);
    }

    protected internal override void Update(float dt)
    {
        if (_current is not { } state)
            return;
        var before = _time;
        _time += Speed * (IsUnscaled ? Object.Scene!.Loop.Frame.UnscaledDelta : dt);
        if (before < state.Seconds || state.Loops)
        {
            state.Pose(
                state.Seconds <= 0
                    ? 1
                    : (float)(state.Loops ? _time / state.Seconds % 1 : Math.Min(1, _time / state.Seconds))
            );
            Fire(state, before, _time);
        }
        if (_current == state)
            Follow();
    }

    void Fire(AnimatorState state, double after, double upTo)
    {
        if (state.Events.Count == 0)
            return;
        var round =
            state.Loops && state.Seconds > 0 ? Math.Floor(Math.Max(after, 0) / state.Seconds) * state.Seconds : 0;
        do
        {
            foreach (var (at, name) in state.Events)
                if (_current == state && round + at > after && round + at <= upTo)
                    Fired?.Invoke(name);
            round += state.Seconds;
        } while (state.Loops && state.Seconds > 0 && round <= upTo);
    }

    void Follow()
    {
        foreach (var transition in _transitions)
        {
            if (_current == null || transition.From != null && transition.From != _current.Name)
                continue;
            if (transition.Parameter is { } name)
            {
                var value = _parameters.GetValueOrDefault(name);
                if (!(transition.Test?.Invoke(value) ?? value != 0))
                    continue;
                if (transition.Test == null)
                    _parameters[name] = 0;
                else if (transition.To == _current.Name)
                    continue;
            }
            else if (!IsPlayed)
                continue;
            Play(transition.To);
            return;
        }
    }
}
