using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>The extended campaign types that this client supports.</summary>
public sealed class ECSettings : ContentSettings
{
    [JsonProperty("Configurations")]
    readonly List<ECConfiguration> _configurations = [];

    public override IReadOnlyList<ContentConfiguration> Configurations => _configurations;
}

/// <inheritdoc/>
public sealed class ECConfiguration(string? supertype, string type, int generation)
    : ContentConfiguration(supertype, type, generation)
{
    public override IReadOnlyList<string> Supertypes => [.. Classes.Keys];

    /// <summary>The configuration classes by supertype.</summary>
    internal static IReadOnlyDictionary<string, Type> Classes { get; } = SupertypeAttribute.FindClasses<ECConfig>();
}

static class ECInstaller
{
    public static void Install(DependencyContainer project)
    {
        if (!project.Has<ECSettings>())
            project.Bind(project.Get<Content>().LoadConfig<ECSettings>());
        project.Bind<ECLoader>();
        project.Bind<ECTracker>();
        project.Bind<ECManager>().Eager();
    }
}
