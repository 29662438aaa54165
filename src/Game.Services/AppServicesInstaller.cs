using Game.Services.Attribution;
using Game.Services.Connection;
using Game.Services.Consent;
using Game.Services.CrashReports;
using Game.Services.Deeplinks;
using Game.Services.Haptics;
using Game.Services.Marketing;
using Game.Services.Migrations;
using Game.Services.Notifications;
using Game.Services.SaveSync;
using Game.Services.Snapshots;
using Game.Services.Social;
using Game.Services.Support;
using Game.Services.Update;

namespace Game.Services;

/// <summary>Installs the services that connect the game to the system and to outside providers.</summary>
static class AppServicesInstaller
{
    public static void Install(DependencyContainer project)
    {
        GDPRInstaller.Install(project);
        CrashReportManager.Install(project);
        AttributionInstaller.Install(project);
        SignInInstaller.Install(project);
        SocialsInstaller.Install(project);
        MigrationsInstaller.Install(project);
        VaultrinInstaller.Install(project);
        SnapshotsSaverInstaller.Install(project);
        HapticAndroidPlayerInstaller.Install(project);
        ZendeskManager.Install(project);
        RequiredInternetConnectionInstaller.Install(project);
        NotificationInstaller.Install(project);
        DeeplinkManager.Install(project);
        HardSoftUpdateInstaller.Install(project);
        if (Constants.Admin)
            project.Bind<MarketingManager>();
    }
}
