namespace Core.Data;

/// <summary>Synchronizes the profile with the save server.</summary>
public interface IVaultrinManager
{
    /// <summary>Whether the game has a save server. Hide "Save progress" otherwise.</summary>
    bool IsAvailable { get; }

    /// <summary>Whether the settings should point the player to saving their progress.</summary>
    bool IsActivateNotificator { get; }

    /// <summary>Deletes the player's saved data and returns whether that succeeded.</summary>
    Task<bool> Delete();
}
