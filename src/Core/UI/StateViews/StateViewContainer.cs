using System.Collections;

namespace Core.UI;

/// <summary>
/// Switches several properties together by state name.
/// <code>
/// _look = new()
/// {
///     new StateViewActivity(_skull, "Hard", "SuperHard"),
///     new StateViewLocalization(_title) { ["Hard", "SuperHard"] = "level.hard", Default = "level.normal" },
///     new StateView&lt;Tone&gt;(tone => _plate.Tone = tone) { ["Hard"] = Theme.Stop, Default = Theme.Brand },
/// };
/// </code>
/// </summary>
public class StateViewContainer : Component, IEnumerable<StateView>
{
    readonly List<StateView> _views = [];

    /// <summary>The state names on offer. By default, all names that the views define.</summary>
    public IReadOnlyList<string> States
    {
        get => field ?? [.. _views.SelectMany(view => view.States).Distinct()];
        init;
    }

    /// <summary>Whether a random state is applied each time the container's object is enabled.</summary>
    public bool Randomize { get; init; }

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

    protected override void Enabled()
    {
        if (Randomize && States.Random() is { } state)
            State = state;
    }
}

/// <summary>A value and the states in which it applies.</summary>
public sealed record StateViewData<T>(IReadOnlyList<string> States, T Value);
