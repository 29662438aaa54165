namespace Core.Gameplay;

/// <summary>Reports level analytics.</summary>
public interface IGameplayTracker
{
    void TrackStartLevel();

    /// <summary>Stores an event that is sent only if the player does not return to the level.</summary>
    /// <param name="name">The full event name. The other parameters are as in <see cref="Track"/>.</param>
    IDeferredAnalyticsEvent? StoreEvent(string name, bool tricksInfo, string? source, float timer, bool movesInfo);

    void RemoveEvent(IDeferredAnalyticsEvent? stored);

    /// <param name="eventPart">"win", "loss" or "exit".</param>
    /// <param name="tricksInfo">Whether to include the aids that the player used.</param>
    /// <param name="source">The cause of the event.</param>
    /// <param name="timer">Seconds of play.</param>
    /// <param name="movesInfo">Whether to include the number of moves.</param>
    void Track(string eventPart, bool tricksInfo, string? source, float timer, bool movesInfo);
}
