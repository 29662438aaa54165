using System.Collections;

namespace Core.UI;

/// <summary>
/// Something with several looks, each with a name: whoever shows it only says which. Parts that don't know a name take their default.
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

    /// <summary>Writing applies it, also the same again.</summary>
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

/// <summary>One property of one thing, and what it is in which state.</summary>
public abstract class StateView
{
    public abstract void Invalidate(string state);
}

/// <inheritdoc/>
/// <param name="otherwise">For states that are not named.</param>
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
