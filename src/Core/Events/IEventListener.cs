namespace Core.Events;

/// <summary>
/// For objects that do not always listen. What neither belongs to a scene object nor ends with its container (a state, a model)
/// must say here when it is over, or it reacts for ever.
/// </summary>
public interface IEventListener
{
    /// <summary>False: skipped for now.</summary>
    bool IsListenerActive => true;

    /// <summary>True: forgotten for good.</summary>
    bool IsListenerKilled => false;
}
