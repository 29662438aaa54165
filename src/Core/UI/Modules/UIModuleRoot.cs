namespace Core.UI;

/// <summary>A named slot that lays out modules in order.</summary>
public class UIModuleRoot : Element
{
    readonly Element _group;
    readonly List<UIModule> _modules = [];

    public UIModuleRoot(string id, Element? group = null)
    {
        ID = id;
        Add(_group = group ?? new Column { Align = Align.Stretch });
    }

    public string ID { get; }

    /// <summary>The modules in display order.</summary>
    public IReadOnlyList<UIModule> Injections => _modules;

    /// <summary>Sorts the modules instead of <see cref="UIModule.Order"/>.</summary>
    public IComparer<UIModule>? Comparer { get; init; }

    /// <summary>Whether the slot is inactive while it has no modules, so that it takes no gap in a layout.</summary>
    public bool IsHiddenWhenEmpty
    {
        get;
        init
        {
            field = value;
            Object.IsActiveSelf = !value;
        }
    }

    internal UIModule? Find(string instanceID) => _modules.Find(module => module.InstanceID == instanceID);

    /// <summary>Inserts the module after those with the same order.</summary>
    internal void Insert(UIModule module)
    {
        var at = _modules.Count;
        while (at > 0 && Compare(_modules[at - 1], module) > 0)
            at--;
        _modules.Insert(at, module);
        module.Object.MoveTo(_group.Object, at);
        if (IsHiddenWhenEmpty)
            Object.IsActiveSelf = true;
    }

    internal void Remove(UIModule module)
    {
        _modules.Remove(module);
        if (IsHiddenWhenEmpty && _modules.Count == 0 && !IsDestroyed)
            Object.IsActiveSelf = false;
    }

    int Compare(UIModule a, UIModule b) => Comparer?.Compare(a, b) ?? a.Order.CompareTo(b.Order);
}
