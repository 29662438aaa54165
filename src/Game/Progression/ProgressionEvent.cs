namespace Game.Progression;

/// <summary>Raised when a level starts or the player's progress changes.</summary>
public sealed class ProgressionEvent(string type, int levelGlobalID, bool isLevelHard, int winStreak, int loseStreak)
    : Event(type)
{
    public const string START = "ProgressionEvent.START";

    /// <summary>Progress changed. A win streak of 1 or more means a win, 0 a loss.</summary>
    public const string PUBLISH = "ProgressionEvent.PUBLISH";

    public int LevelGlobalID => levelGlobalID;
    public bool IsLevelHard => isLevelHard;
    public int WinStreak => winStreak;
    public int LoseStreak => loseStreak;
}
