namespace Core.Gameplay;

/// <summary>How a level ended.</summary>
public enum LevelStatus
{
    Win,
    Loss,
    Exit,
    Retry,
}
