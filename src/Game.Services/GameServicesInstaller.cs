using Game.Services.Analytics;

namespace Game.Services;

/// <summary>Installs the manifest, campaigns, analytics and platform services.</summary>
public static class GameServicesInstaller
{
    public static void Install(Container project)
    {
        AnalyticsInstaller.Install(project);
    }
}
