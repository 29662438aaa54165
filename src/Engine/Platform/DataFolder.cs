namespace Engine;

/// <summary>Where the game keeps what it saves.</summary>
public static class DataFolder
{
    public const string Override = "LOOPLINE_DATA";

    /// <summary>By the override, else a folder of the game's own where the system wants such files.</summary>
    public static string Find(string game)
    {
        if (Environment.GetEnvironmentVariable(Override) is { Length: > 0 } given) return Path.GetFullPath(given);
        var kind = OperatingSystem.IsWindows() ? Environment.SpecialFolder.ApplicationData : Environment.SpecialFolder.LocalApplicationData;
        return Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.DoNotVerify), game);
    }
}
