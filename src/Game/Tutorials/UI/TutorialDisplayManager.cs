namespace Game.Tutorials.UI;

/// <summary>Something that a tutorial can reveal by its id.</summary>
public interface ITutorialDisplayElement
{
    string Id { get; }

    /// <param name="index">The element's place among all registered ones.</param>
    void SetVisible(bool visible, int index);
}

/// <summary>Knows the named elements of a screen, and which of them a tutorial currently reveals.</summary>
public sealed class TutorialDisplayManager
{
    readonly Dictionary<string, bool> _rules = [];
    readonly List<ITutorialDisplayElement> _elements = [];

    public void RegisterElement(ITutorialDisplayElement element)
    {
        if (_elements.Contains(element))
            throw new InvalidOperationException($"[TutorialDisplayManager] Element is already registered ({element})");
        _elements.Add(element);
        if (_rules.TryGetValue(element.Id, out var visible))
            element.SetVisible(visible, _elements.Count);
    }

    public void UnregisterElement(ITutorialDisplayElement element) => _elements.Remove(element);

    /// <summary>Sets a rule for some ids, which also applies to elements that register later, until it is disposed.</summary>
    public IDisposable CatchElements(IReadOnlyList<string> ids, bool keepVisible)
    {
        foreach (var id in ids)
        {
            _rules[id] = keepVisible;
            Apply(id, keepVisible);
        }
        return new Disposable(() =>
        {
            foreach (var id in ids)
            {
                _rules.Remove(id);
                Apply(id, false);
            }
        });
    }

    /// <summary>Reveals an id that is caught.</summary>
    public void RevealElement(string id)
    {
        if (!_rules.ContainsKey(id))
            return;
        _rules[id] = true;
        Apply(id, true);
    }

    void Apply(string id, bool visible)
    {
        foreach (var (index, element) in _elements.ToArray().Index())
        {
            if (element.Id == id)
                element.SetVisible(visible, index);
        }
    }
}
