using System.Collections;

namespace Core.UI;

/// <summary>
/// Switches several properties together by state name. Views that do not define the state use their default.
/// <code>
/// readonly StateViewContainer _look = new()
/// {
///     new StateView&lt;Tone&gt;(tone => _plate.Tone = tone, Theme.Brand) { ["Hard"] = Theme.Stop, ["Bonus"] = Theme.Gold },
///     new StateView&lt;bool&gt;(isOn => _skull.Object.IsActiveSelf = isOn) { ["Hard"] = true },
/// };
/// </code>
/// </summary>
public class StateViewContainer : Component, IEnumerable<StateView>
{
    readonly List<StateView> _views = [];

    /// <summary>The current state. Setting it always applies it, even if it is unchanged.</summary>
    public string State
    {
        get;
        set
        {
            field = value;
            foreach (var view in _views)
                view.Invalidate(value);
        }
    } = "";

    public void Add(StateView view) => _views.Add(view);

    public IEnumerator<StateView> GetEnumerator() => _views.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>Maps state names to the values of one property.</summary>
public abstract class StateView
{
    public abstract void Invalidate(string state);
}

/// <inheritdoc/>
/// <param name="otherwise">The value for undefined states.</param>
public sealed class StateView<T>(Action<T?> apply, T? otherwise = default) : StateView
{
    readonly Dictionary<string, T> _values = [];

    public T this[string state]
    {
        set => _values[state] = value;
    }

    public override void Invalidate(string state) =>
        apply(_values.TryGetValue(state, out var value) ? value : otherwise);
}
