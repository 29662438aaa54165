namespace Core.Gameplay;

/// <summary>What a level in play tells the player's progression.</summary>
public interface IGameplayProgression
{
    /// <summary>Before anything else of the session begins.</summary>
    void LevelStart();

    /// <summary>The session is counted: events may tell the world.</summary>
    void LevelStarted();

    void LevelWin();
    void LevelLose();

    /// <summary>The player leaves; whether that is a loss is told apart.</summary>
    void LevelExit();

    /// <inheritdoc cref="LevelExit"/>
    void LevelRetry();
}
