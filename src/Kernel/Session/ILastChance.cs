namespace Kernel.Session;

/// <summary>The pause before a loss in which the player can still rescue the level.</summary>
public interface ILastChance
{
    /// <summary>Ends a soft lock's wait for a move, because the player has acted.</summary>
    void InputConfirmed();

    /// <summary>Ends the wait and closes the countdown without a loss.</summary>
    void Deactivate();
}

/// <summary>Brings a lost level back into play.</summary>
public interface IReviveController
{
    /// <summary>Whether a revive has begun and the level is not playable yet.</summary>
    bool IsReviveProcess { get; }

    void Revive();
}
