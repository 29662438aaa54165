namespace Game.Home;

/// <summary>Starts the player's next level from the home screen. Bound only while that screen is shown.</summary>
public interface ICoreRunner
{
    /// <summary>Requests the level, or offers more lives and returns <c>false</c> if the player has none.</summary>
    /// <param name="source">The feature that starts the level, for analytics.</param>
    bool Play(string source);
}
