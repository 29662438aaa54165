namespace Core.Triggers;

/// <summary>Binds callbacks to triggers by ID. Callers check their own requirements.</summary>
public sealed class TriggerManager
{
    readonly Dictionary<string, Trigger> _triggers = [];

    public void Register(string triggerID, Trigger trigger)
    {
        if (!_triggers.TryAdd(triggerID, trigger))
            Log.Warning($"[Trigger] Register: {triggerID} is already registered!");
    }

    public void Unregister(string triggerID) => _triggers.Remove(triggerID);

    /// <param name="target">The owner of the callback.</param>
    public void Bind(string triggerID, object target, Action callback) => Find(triggerID)?.Bind(target, callback);

    /// <summary>Binds a callback to the trigger of each entry, with which it is called.</summary>
    /// <inheritdoc cref="Bind(string, object, Action)"/>
    public void Bind(IEnumerable<TriggerData> entries, object target, Action<TriggerData> callback)
    {
        foreach (var entry in entries)
            Bind(entry.Trigger, target, () => callback(entry));
    }

    /// <summary>Removes all callbacks of the target.</summary>
    public void Unbind(string triggerID, object target) => Find(triggerID)?.Unbind(target);

    /// <inheritdoc cref="Unbind(string, object)"/>
    public void Unbind(IEnumerable<TriggerData> entries, object target)
    {
        foreach (var entry in entries)
            Unbind(entry.Trigger, target);
    }

    [Inject]
    void Register(List<Trigger> triggers)
    {
        foreach (var trigger in triggers)
            Register(trigger.ID, trigger);
    }

    Trigger? Find(string triggerID)
    {
        if (_triggers.TryGetValue(triggerID, out var trigger))
            return trigger;
        Log.Warning($"[Trigger] Bind: {triggerID} is not registered!");
        return null;
    }
}
