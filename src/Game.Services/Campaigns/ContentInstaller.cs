using Game.Services.Campaigns.Loading;

namespace Game.Services.Campaigns;

/// <summary>Binds the services that both kinds of campaign share.</summary>
static class ContentInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<AssetsToolkit>();
        project.Bind<SpriteAtlasProvider>();
        project.Bind<ContentDiagnostics>();
        project.Bind<ContentFactory>();
        project.Bind<ContentAvailabilityExperienceSettings>();
    }
}
