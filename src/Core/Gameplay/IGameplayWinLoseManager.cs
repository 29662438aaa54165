namespace Core.Gameplay;

/// <summary>Ends a level: shows the result, gives the rewards and enters the next state.</summary>
public interface IGameplayWinLoseManager
{
    /// <summary>Starts observing the loaded level.</summary>
    Task Initialize();

    /// <summary>Leaves the level at the player's request.</summary>
    Task Exit(string source);

    /// <summary>Restarts the level at the player's request.</summary>
    Task Retry(string source);

    /// <summary>Wins immediately, regardless of the level's state.</summary>
    Task Win(string source);
    Task Lose(string source);

    /// <summary>Called when the level is unloaded.</summary>
    void OnExit();
}
