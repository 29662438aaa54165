namespace Core.Triggers;

/// <summary>All triggers by their ids. Features bind what shall happen, and test their own conditions when it does.</summary>
public sealed class TriggerManager
{
    readonly Dictionary<string, Trigger> _triggers = [];

    public void Register(string triggerID, Trigger trigger)
    {
        if (!_triggers.TryAdd(triggerID, trigger))
            Log.Warning($"[Trigger] Register: {triggerID} is already registered!");
    }

    public void Unregister(string triggerID) => _triggers.Remove(triggerID);

    /// <param name="target">Whose callback it is.</param>
    public void Bind(string triggerID, object target, Action callback) => Find(triggerID)?.Bind(target, callback);

    /// <summary>Forgets all callbacks of that target.</summary>
    public void Unbind(string triggerID, object target) => Find(triggerID)?.Unbind(target);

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
