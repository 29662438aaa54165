namespace Core.Events;

/// <summary>Reports occurrences of something that quests can count.</summary>
public sealed class EventCounterEvent(string name, int count, object? data = null) : Event(UPDATE)
{
    public const string UPDATE = "EventCounterEvent.UPDATE";

    public string Name => name;
    public int Count => count;
    public object? Data => data;
}
