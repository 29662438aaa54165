namespace Game.Ports;

/// <summary>Asks the player to rate the game.</summary>
public interface IRateUsManager
{
    /// <summary>Shows the prompt if it is due, and completes when it has closed.</summary>
    Task TryShowWindow(string source);
}
