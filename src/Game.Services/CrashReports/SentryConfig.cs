using Newtonsoft.Json;

namespace Game.Services.CrashReports;

enum SentryEnvironment
{
    Editor = 0,
    Development = 1,
    Production = 2,
}

/// <summary>The sampling and the limits of crash reports in one environment.</summary>
sealed class SentryConfig : HashObject
{
    /// <summary>The device setting that holds the last remote configuration, for use from the next start on.</summary>
    public const string KEY = "System.Sentry.Configuration";

    [JsonProperty("Environment")]
    public SentryEnvironment Environment { get; init; }

    [JsonProperty("CaptureInEditor")]
    public bool CaptureInEditor { get; init; }

    /// <summary>The share of errors that are sent. Values below 0.1 send all of them.</summary>
    [JsonProperty("SampleRate")]
    public float SampleRate { get; init; }

    /// <summary>The share of performance traces that are sent.</summary>
    [JsonProperty("TracesSampleRate")]
    public float TracesSampleRate { get; init; }

    [JsonProperty("MaxBreadcrumbs")]
    public int MaxBreadcrumbs { get; init; }

    /// <summary>One more than the number of errors that are sent per run.</summary>
    [JsonProperty("EventLimit")]
    public int EventLimit { get; init; }

    public string ID => IdOf(Environment);

    /// <summary>Returns the name of the remote parameter for an environment.</summary>
    public static string IdOf(SentryEnvironment environment) => $"{nameof(SentryConfig)}_{environment}";

    /// <summary>Returns a configuration that sends traces but no errors.</summary>
    public static SentryConfig CreateDefault(SentryEnvironment environment) =>
        new() { Environment = environment, TracesSampleRate = environment == SentryEnvironment.Production ? 0.1f : 1 };

    /// <summary>Returns the stored configuration. One for another environment is deleted.</summary>
    public static SentryConfig? CreatePersist(ISettings settings, SentryEnvironment environment)
    {
        try
        {
            var config = Json.Deserialize<SentryConfig>(settings.GetText(KEY));
            if (config == null || config.Environment == environment)
                return config;
            DeletePersist(settings);
        }
        catch (JsonException ex)
        {
            JsonFailure.LogRefusal("[Sentry] The stored configuration is damaged", ex);
        }
        return null;
    }

    public static void DeletePersist(ISettings settings) => settings.Remove(KEY);

    /// <summary>Copies the configuration to the clipboard, in the form that the manifest expects.</summary>
    public void SerializeSettings() => this.SerializeToClipboard(ID, Formatting.Indented);

    public void Persist(ISettings settings)
    {
        settings.Set(KEY, Json.Serialize(this));
        settings.Save();
    }
}

/// <summary>The shipped configurations, one per environment.</summary>
sealed class SentrySettings
{
    public List<SentryConfig> Configs { get; init; } = [];
}
