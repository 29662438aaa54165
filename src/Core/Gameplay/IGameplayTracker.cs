using Core.Analytics;

namespace Core.Gameplay;

/// <summary>Tells how levels are played.</summary>
public interface IGameplayTracker
{
    void TrackStartLevel();

    /// <summary>To be told only if the player never comes back.</summary>
    /// <param name="name">Of the whole event; all else is as in <see cref="Track"/>.</param>
    IDeferredAnalyticsEvent? StoreEvent(string name, bool tricksInfo, string? source, float timer, bool movesInfo);

    void RemoveEvent(IDeferredAnalyticsEvent? stored);

    /// <param name="eventPart">"win", "loss" or "exit".</param>
    /// <param name="tricksInfo">With what helped the player.</param>
    /// <param name="source">What led to it.</param>
    /// <param name="timer">Seconds of play.</param>
    /// <param name="movesInfo">With the number of moves.</param>
    void Track(string eventPart, bool tricksInfo, string? source, float timer, bool movesInfo);
}
