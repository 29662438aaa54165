namespace Core.Events;

/// <summary>
/// Lets an object pause or end its handlers. Objects that end neither with a scene object nor with their
/// container must implement it, or they keep receiving events.
/// </summary>
public interface IEventListener
{
    /// <summary>Whether the handlers currently receive events.</summary>
    bool IsListenerActive => true;

    /// <summary>Whether the handlers should be removed permanently.</summary>
    bool IsListenerKilled => false;
}
