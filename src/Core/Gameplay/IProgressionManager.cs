namespace Core.Gameplay;

/// <summary>Tracks the player's progress through the levels. IDs are zero-based.</summary>
public interface IProgressionManager
{
    /// <summary>The index of the level to play next.</summary>
    int ActiveLevelID { get; }

    /// <summary>The total number of levels won.</summary>
    int GlobalLevelID { get; }

    int WinStreak { get; }
    int LoseStreak { get; }

    /// <summary>Whether the last level was left unfinished.</summary>
    bool DeferredLose { get; }

    /// <summary>Whether all levels are won and some are being repeated.</summary>
    bool IsLoopActive();

    ILevelInfo? GetLevelInfo(int activeLevelID);
    Difficulty GetLevelDifficulty(int globalLevelID);
    ILevelReward GetLevelReward(Difficulty difficulty);

    /// <param name="checkGroup">Whether to check for new levels, which is done after a hard one.</param>
    void LevelWin(bool checkGroup);
    void LevelStart();
    void LevelStarted();
    void LevelLose();
    void ResetStats();

    /// <summary>Records that the player left in the middle of a level or returned to it.</summary>
    void Deferred(int attempt, bool lose);
}
