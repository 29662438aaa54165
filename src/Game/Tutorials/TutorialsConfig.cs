using Newtonsoft.Json;

namespace Game.Tutorials;

[JsonPolymorph]
public sealed class TutorialsRemoteConfig : RemoteConfig<TutorialsRemoteConfig>
{
    [JsonProperty("Tutorials")]
    public IReadOnlyList<TutorialDescriptorRemoteConfig?>? Tutorials { get; private set; } = [];

    public TutorialsRemoteConfig SetTutorials(IEnumerable<TutorialScriptDescriptor> descriptors)
    {
        Tutorials = [.. descriptors.Select(TutorialDescriptorRemoteConfig.FromDescriptor)];
        return this;
    }
}

/// <summary>The tutorials of one game state. A remote value under its key replaces the list.</summary>
public sealed class TutorialsConfig(string key, IReadOnlyList<TutorialScriptDescriptor> tutorials)
    : RemoteConfigSettings<TutorialsRemoteConfig>(new TutorialsRemoteConfig().SetTutorials(tutorials), key)
{
    public IReadOnlyList<TutorialScriptDescriptor> DefaultTutorials => tutorials;

    /// <summary>Reads the configuration file that is named after the key. If it is damaged, there are no tutorials.</summary>
    public static TutorialsConfig Load(Content content, string key)
    {
        var all = content.LoadOptionalConfig<List<TutorialScriptDescriptor>>(key) ?? [];
        if (all.RemoveAll(descriptor => descriptor is not { Config: not null, Reference: not null }) > 0)
            Log.Error($"[TutorialsConfig] {key} has tutorials without a reference or a known configuration class");
        return new(key, all);
    }

    /// <summary>Returns the listed tutorials, with the values of the remote list if there is one.</summary>
    public IEnumerable<TutorialScriptDescriptor> GetTutorials(
        IReadOnlyDictionary<TutorialScriptReference, TutorialScriptDescriptor> available
    )
    {
        var seen = new HashSet<TutorialScriptReference>();
        foreach (var entry in Config.Tutorials ?? [])
        {
            if (
                entry?.Reference is not { } reference
                || string.IsNullOrWhiteSpace(reference.AssetGUID)
                || !seen.Add(reference)
            )
                continue;
            if (available.TryGetValue(reference, out var descriptor))
                yield return descriptor.CreateRuntimeDescriptor(entry.Config, entry.Requirements, entry.IsBackground);
            else
                Log.Warning(
                    $"[TutorialsConfig] Tutorial with guid '{reference.AssetGUID}' from remote config '{Key}' is not found"
                );
        }
    }
}
