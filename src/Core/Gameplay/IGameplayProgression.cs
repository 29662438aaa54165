namespace Core.Gameplay;

/// <summary>Receives the events of a level that affect the player's progression.</summary>
public interface IGameplayProgression
{
    /// <summary>Called before anything else in the session starts.</summary>
    void LevelStart();

    /// <summary>Called once the session has been counted.</summary>
    void LevelStarted();

    void LevelWin();
    void LevelLose();

    /// <summary>Called when the player leaves. A resulting loss is reported separately.</summary>
    void LevelExit();

    /// <inheritdoc cref="LevelExit"/>
    void LevelRetry();
}
