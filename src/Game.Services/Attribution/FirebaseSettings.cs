using Newtonsoft.Json;

namespace Game.Services.Attribution;

/// <summary>Selects the marketing events that go to the outside analytics service.</summary>
sealed class FirebaseSettings
{
    [JsonConverter(typeof(JsonConverterStringEnum))]
    public enum FilterMode
    {
        Exclude = 0,
        Include = 1,
    }

    public FilterMode Mode { get; init; }

    /// <summary>The names that are sent in include mode.</summary>
    public List<string> SupportedEvents { get; init; } = [];

    /// <summary>The name prefixes that are not sent in exclude mode.</summary>
    public List<string> ExcludedEvents { get; init; } = [];

    public bool IsIncludeMode() => Mode == FilterMode.Include;

    public bool EventSupported(string? name) =>
        !string.IsNullOrEmpty(name)
        && (
            IsIncludeMode()
                ? SupportedEvents.Contains(name)
                : !ExcludedEvents.Exists(prefix => name.StartsWith(prefix, StringComparison.Ordinal))
        );
}
