namespace Core.Automation;

/// <summary>
/// Parameters by which test runs control an admin build. Unbound in other builds, so inject it as optional.
/// </summary>
public interface IAutomationEnvironment
{
    string? GetString(string key, string? fallback = null);
    bool GetBool(string key, bool fallback = false);
    int GetInt(string key, int fallback = 0);
}

/// <summary>A source of automation parameters. Implementations are discovered automatically.</summary>
public interface IAutomationEnvironmentParameterizer
{
    IReadOnlyDictionary<string, string> GetParameters();
}

public static class AutomationParameters
{
    /// <summary>Name of a <see cref="ServerEnvironment"/>.</summary>
    public const string ENVIRONMENT = "environment";

    /// <summary>The environment requested from the manifest and leaderboard services.</summary>
    public const string KESTRANE_ENVIRONMENT = "kestrane_environment";
    public const string NO_ADS = "no_ads";
    public const string NO_LIVEOPS = "no_liveops";
}
