namespace Core.Events;

/// <summary>
/// The base class of events. The type string ("GameStateEvent.CHANGED") selects the handlers, whose
/// parameters are matched to the event's members by name.
/// </summary>
public abstract class Event(string type)
{
    public string Type => type;
    public bool IsPropagationStopped { get; private set; }

    /// <summary>Prevents the remaining handlers from receiving this event.</summary>
    public void StopPropagation() => IsPropagationStopped = true;
}
