namespace Kernel.Level;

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
