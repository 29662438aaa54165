namespace Game.Progression;

/// <summary>The player begins a level, or his progress has changed.</summary>
public sealed class ProgressionEvent(string type, int levelGlobalID, bool isLevelHard, int winStreak, int loseStreak)
    : Event(type)
{
    public const string START = "ProgressionEvent.START";

    /// <summary>A win streak of 1 or more tells of a win, 0 of a loss.</summary>
    public const string PUBLISH = "ProgressionEvent.PUBLISH";

    public int LevelGlobalID => levelGlobalID;
    public bool IsLevelHard => isLevelHard;
    public int WinStreak => winStreak;
    public int LoseStreak => loseStreak;
}
