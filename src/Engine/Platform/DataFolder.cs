namespace Engine;

/// <summary>Where the game keeps what it saves.</summary>
public static class DataFolder
{
    public const string Override = "LOOPLINE_DATA";

    const int BusyOnLinux = 11,
        BusyOnMac = 35,
        BusyOnWindows = unchecked((int)0x80070020);

    /// <summary>By the override, else a folder of the game's own where the system wants such files.</summary>
    public static string Find(string game)
    {
        if (Environment.GetEnvironmentVariable(Override) is { Length: > 0 } given)
            return Path.GetFullPath(given);
        var kind = OperatingSystem.IsWindows()
            ? Environment.SpecialFolder.ApplicationData
            : Environment.SpecialFolder.LocalApplicationData;
        return Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.DoNotVerify), game);
    }

    /// <summary>Keeps other games out of the folder until it is disposed or the program ends. Nothing when one is there already.</summary>
    public static IDisposable? TryOccupy(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(
                Path.Combine(folder, "in-use"),
                FileMode.OpenOrCreate,
                FileAccess.Write,
                FileShare.None
            );
        }
        catch (IOException why) when (why.HResult is BusyOnLinux or BusyOnMac or BusyOnWindows)
        {
            return null;
        }
        catch (Exception why) when (why is IOException or UnauthorizedAccessException)
        {
            return Stream.Null;
        } // nobody can write there
    }
}
