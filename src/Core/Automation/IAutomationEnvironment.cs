namespace Core.Automation;

/// <summary>Parameters with which test runs steer an administrator's build. Other builds have none: ask for it as optional.</summary>
public interface IAutomationEnvironment
{
    string? GetString(string key, string? fallback = null);
    bool GetBool(string key, bool fallback = false);
    int GetInt(string key, int fallback = 0);
}

/// <summary>Brings parameters along. Every class of the game that does is asked.</summary>
public interface IAutomationEnvironmentParameterizer
{
    IReadOnlyDictionary<string, string> GetParameters();
}

public static class AutomationParameters
{
    /// <summary>Name of a <see cref="ServerEnvironment"/>.</summary>
    public const string ENVIRONMENT = "environment";

    /// <summary>The environment that the manifest and leaderboard services are asked for.</summary>
    public const string KESTRANE_ENVIRONMENT = "kestrane_environment";
    public const string NO_ADS = "no_ads";
    public const string NO_LIVEOPS = "no_liveops";
}
