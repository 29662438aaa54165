namespace Core.Events;

/// <summary>Further details of an <see cref="EventCounterEvent"/>.</summary>
public interface IEventData;

/// <param name="LiveopsType">The class name of the model of the event that the player has finished.</param>
public sealed record LiveopsEventData(string LiveopsType) : IEventData;

/// <summary>Reports occurrences of something that quests can count.</summary>
public sealed class EventCounterEvent(string eventName, int count, IEventData? data = null) : Event(UPDATE)
{
    public const string UPDATE = "EventCounterEvent.UPDATE";

    /// <summary>The counter of finished timed events and level modes, sent with a <see cref="LiveopsEventData"/>.</summary>
    public const string EventCompleted = "Event.Completed";

    public string EventName => eventName;
    public int Count => count;
    public IEventData? Data => data;
}
