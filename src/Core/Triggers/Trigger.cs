namespace Core.Triggers;

/// <summary>Marks a class that declares trigger IDs.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TriggerAttribute : Attribute;

/// <summary>
/// A moment that configurations refer to by name. The name is the class name, so renaming a trigger breaks
/// existing configurations.
/// </summary>
public abstract class Trigger
{
    readonly Dictionary<object, List<Action>> _actions = new(ReferenceEqualityComparer.Instance);

    public string ID => GetType().Name;

    /// <summary>The same callback may be bound twice, and then runs twice.</summary>
    public void Bind(object target, Action callback)
    {
        if (!_actions.TryGetValue(target, out var actions))
            _actions[target] = actions = [];
        actions.Add(callback);
    }

    public void Unbind(object target) => _actions.Remove(target);

    /// <summary>Runs all callbacks. Bindings changed meanwhile take effect from the next call.</summary>
    protected void Fire()
    {
        foreach (var callback in _actions.Values.SelectMany(actions => actions).ToArray())
            Execute(callback);
    }

    protected void Fire(object target)
    {
        if (!_actions.TryGetValue(target, out var actions))
            return;
        foreach (var callback in actions.ToArray())
            Execute(callback);
    }

    protected virtual void Execute(Action callback) => callback();
}
