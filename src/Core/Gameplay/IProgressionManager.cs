namespace Core.Gameplay;

/// <summary>The player's way through the levels. Ids count from 0.</summary>
public interface IProgressionManager
{
    /// <summary>The level to play next, by its place among the levels.</summary>
    int ActiveLevelID { get; }

    /// <summary>How many levels were won in all.</summary>
    int GlobalLevelID { get; }

    int WinStreak { get; }
    int LoseStreak { get; }

    /// <summary>The last level was left unfinished.</summary>
    bool DeferredLose { get; }

    /// <summary>All levels are done, and some are played again.</summary>
    bool IsLoopActive();

    ILevelInfo? GetLevelInfo(int activeLevelID);
    Difficulty GetLevelDifficulty(int globalLevelID);
    ILevelReward GetLevelReward(Difficulty difficulty);

    /// <param name="checkGroup">New levels may have come: to be asked after a hard one.</param>
    void LevelWin(bool checkGroup);
    void LevelStart();
    void LevelStarted();
    void LevelLose();
    void ResetStats();

    /// <summary>The player went away in mid-level, or has come back to it.</summary>
    void Deferred(int attempt, bool lose);
}
