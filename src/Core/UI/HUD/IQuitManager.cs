namespace Core.UI;

/// <summary>Asks the player whether to leave the game.</summary>
public interface IQuitManager
{
    /// <param name="source">Who asks, for the log.</param>
    Task Show(string source);
}
