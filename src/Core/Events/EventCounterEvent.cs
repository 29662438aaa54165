namespace Core.Events;

/// <summary>Something that quests may count has happened so many times.</summary>
public sealed class EventCounterEvent(string name, int count, object? data = null) : Event(UPDATE)
{
    public const string UPDATE = "EventCounterEvent.UPDATE";

    public string Name => name;
    public int Count => count;
    public object? Data => data;
}
