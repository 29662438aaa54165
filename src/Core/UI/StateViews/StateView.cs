namespace Core.UI;

/// <summary>Maps state names to the values of one property.</summary>
public abstract class StateView
{
    /// <summary>The state names that the view defines.</summary>
    public abstract IEnumerable<string> States { get; }

    public abstract void Invalidate(string state);
}

/// <inheritdoc/>
/// <param name="target">If given, nothing is applied once this object is destroyed.</param>
public class StateView<T>(Action<T> apply, SceneObject? target = null) : StateView
{
    readonly List<StateViewData<T>> _data = [];
    StateViewData<T>? _default;

    public override IEnumerable<string> States => _data.SelectMany(entry => entry.States);

    /// <summary>The value for states that are not defined. Without it, those leave the property unchanged.</summary>
    public T Default
    {
        set => _default = new([], value);
    }

    /// <summary>Defines the value for one or more states. The first definition of a state wins.</summary>
    public T this[params string[] states]
    {
        set => _data.Add(new(states, value));
    }

    public override void Invalidate(string state)
    {
        if (target is not { IsDestroyed: true } && (Find(state) ?? _default) is { } entry)
            Apply(entry.Value);
    }

    protected virtual void Apply(T value) => apply(value);

    StateViewData<T>? Find(string state) => _data.Find(entry => entry.States.Contains(state));
}
