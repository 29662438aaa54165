using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>The loadable campaign types that this client supports.</summary>
public sealed class LCSettings : ContentSettings
{
    [JsonProperty("Configurations")]
    readonly List<LCConfiguration> _configurations = [];

    public override IReadOnlyList<ContentConfiguration> Configurations => _configurations;
}

/// <inheritdoc/>
public sealed class LCConfiguration(string? supertype, string type, int generation)
    : ContentConfiguration(supertype, type, generation)
{
    public override IReadOnlyList<string> Supertypes => [.. Classes.Keys];

    /// <summary>The configuration classes by supertype.</summary>
    internal static IReadOnlyDictionary<string, Type> Classes { get; } = SupertypeAttribute.FindClasses<LCConfig>();
}

static class LCInstaller
{
    public static void Install(DependencyContainer project)
    {
        if (!project.Has<LCSettings>())
            project.Bind(project.Get<Content>().LoadConfig<LCSettings>());
        project.Bind<LCLoader>();
        project.Bind<LCTracker>();
        project.Bind<LCManager>().Eager();
        project.Bind<LCRequirements>().Eager();
    }
}
