namespace Core.Gameplay;

/// <summary>Tells how levels are played.</summary>
public interface IGameplayTracker
{
    void TrackStartLevel();

    /// <param name="eventPart">"win", "loss" or "exit".</param>
    /// <param name="source">What led to it.</param>
    void Track(string eventPart, string? source);
}
