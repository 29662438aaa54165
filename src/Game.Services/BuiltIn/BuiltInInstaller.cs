namespace Game.Services.BuiltIn;

/// <summary>Binds the services that stand in for servers. <see cref="ServerConfig"/> decides whether they are used.</summary>
static class BuiltInInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<CampaignLibrary>();
        project.Bind<ManifestService>();
        project.Bind<ContentService>();
        project.Bind<LeaderboardService>();
    }
}
