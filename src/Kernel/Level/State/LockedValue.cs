namespace Kernel.Level;

/// <summary>The outcome of a level. After a soft loss the player can still make moves.</summary>
public enum LockedValue
{
    None,
    Win,
    LoseHard,
    LoseSoft,
    LoseBomb,
    OutOfMoves,
}
