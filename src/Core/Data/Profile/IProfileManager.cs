namespace Core.Data;

/// <summary>What every module asks of the player's profile.</summary>
public interface IProfileManager
{
    string UserID { get; }
    string? SocialUserID { get; set; }
    string UserSeed { get; }
    long SaveID { get; }
    Version InstallVersion { get; }
    Version CurrentVersion { get; }

    /// <summary>When the profile was made, in Unix seconds.</summary>
    long Timestamp { get; }

    /// <summary>Seconds spent in the game.</summary>
    long Timespend { get; }

    /// <summary>The stored time lapse; the game clock's own is moved by who sets this.</summary>
    long Timelapse { get; set; }

    /// <summary>The profile was made in this run: a new player.</summary>
    bool IsInitial { get; }

    /// <summary>Changes reach the disk.</summary>
    bool IsActive { get; }
    IEnumerable<(string Name, object? Value)> Parameters { get; }
    string DebugJson { get; }

    /// <summary>The one record of a class, made when it is first asked for.</summary>
    T Get<T>()
        where T : ProfileRecord, new();

    /// <summary>Comes back when the file is in place. False when it could not be written: then it is tried again later.</summary>
    bool Save();

    /// <summary>Nothing is written any more in this run. False when that was so already.</summary>
    bool LockCheats();
    void SetOpenedVaultrin();
}
