namespace Core.UI;

/// <summary>Asks the player whether to leave the game.</summary>
public interface IQuitManager
{
    /// <param name="source">The caller's name, for the log.</param>
    Task Show(string source);
}
