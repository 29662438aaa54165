namespace Core.Data;

/// <summary>Provides access to the player's profile.</summary>
public interface IProfileManager
{
    string UserID { get; }
    string? SocialUserID { get; set; }
    string UserSeed { get; }
    long SaveID { get; }
    Version InstallVersion { get; }
    Version CurrentVersion { get; }

    /// <summary>The profile's creation time in Unix seconds.</summary>
    long Timestamp { get; }

    /// <summary>Seconds spent in the game.</summary>
    long Timespend { get; }

    /// <summary>The stored time offset in seconds. Setting it does not move the game clock.</summary>
    long Timelapse { get; set; }

    /// <summary>Whether the profile was created in this run.</summary>
    bool IsInitial { get; }

    /// <summary>Whether changes are written to disk.</summary>
    bool IsActive { get; }
    IEnumerable<(string Name, object? Value)> Parameters { get; }
    string DebugJson { get; }

    /// <summary>Returns the record of a class, creating it on first use.</summary>
    T Get<T>()
        where T : ProfileRecord, new();

    /// <summary>Saves and blocks until the write ends. Returns false on failure; the write is retried later.</summary>
    bool Save();

    /// <summary>Saves now if forced; otherwise in the background at the end of the frame.</summary>
    void Save(bool force);

    /// <summary>Stops saving for the rest of this run. Returns false if saving was already stopped.</summary>
    bool LockCheats();
    void SetOpenedVaultrin();
}
