namespace Engine;

/// <summary>Locates and locks the folder for saved data.</summary>
public static class DataFolder
{
    public const string Override = "LOOPLINE_DATA";

    const int BusyOnLinux = 11,
        BusyOnMac = 35,
        BusyOnWindows = unchecked((int)0x80070020);

    /// <summary>Returns the override if set, or the game's folder in the user's application data.</summary>
    public static string Find(string game)
    {
        if (Environment.GetEnvironmentVariable(Override) is { Length: > 0 } given)
            return Path.GetFullPath(given);
        var kind = OperatingSystem.IsWindows()
            ? Environment.SpecialFolder.ApplicationData
            : Environment.SpecialFolder.LocalApplicationData;
        return Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.DoNotVerify), game);
    }

    /// <summary>
    /// Locks the folder until the result is disposed or the process ends. Returns <c>null</c> if another instance
    /// holds the lock.
    /// </summary>
    public static IDisposable? TryLock(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return Lock(Path.Combine(folder, "in-use"));
        }
        catch (IOException ex) when (ex.HResult is BusyOnLinux or BusyOnMac or BusyOnWindows)
        {
            return null;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            // The folder is not writable, so there is nothing to protect.
            return Stream.Null;
        }
    }

    static FileStream Lock(string file)
    {
        try
        {
            return Open(FileAccess.Write);
        }
        catch (UnauthorizedAccessException) when (File.Exists(file)) { } // It belongs to another user.
        try
        {
            return Open(FileAccess.Read);
        }
        catch (UnauthorizedAccessException) { }
        File.Delete(file);
        return Open(FileAccess.Write);

        FileStream Open(FileAccess access) => new(file, FileMode.OpenOrCreate, access, FileShare.None);
    }
}
