namespace Kernel.Level;

/// <summary>How the level stands. A soft loss leaves the player free to go on.</summary>
public enum LockedValue
{
    None,
    Win,
    LoseHard,
    LoseSoft,
    LoseBomb,
    OutOfMoves,
}

/// <summary>Why a level was lost.</summary>
public enum LoseReasonType
{
    Undefined,
    Forced,
    HardLock,
    SoftLock,
    Bomb,
    NoRevive,
    ForceRetry,
    Retry,
    LoseProgress,
    OutOfMoves,
}
