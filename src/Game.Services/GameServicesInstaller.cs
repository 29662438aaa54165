using Game.Services.ABTests;
using Game.Services.Admin;
using Game.Services.Analytics;
using Game.Services.BuiltIn;
using Game.Services.Campaigns;
using Game.Services.Kestrane;
using Game.Services.Tracking;

namespace Game.Services;

/// <summary>Installs the manifest, campaigns, analytics and platform services.</summary>
public static class GameServicesInstaller
{
    public static void Install(DependencyContainer project)
    {
        ContentInstaller.Install(project);
        LCInstaller.Install(project);
        ECInstaller.Install(project);
        KestraneInstaller.Install(project);
        ABTestInstaller.Install(project);
        BuiltInInstaller.Install(project);
        AdminInstaller.Install(project);

        AnalyticsInstaller.Install(project);
        AppServicesInstaller.Install(project);
        TrackingInstaller.Install(project);
        GameCheatsInstaller.Install(project);
    }
}
