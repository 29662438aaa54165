namespace Game.Services.Consent;

static class GDPRInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindIfUnbound<IConsentProvider, DesktopConsentProvider>();
        project.BindSetup<GDPRConsentSetup>();
        project.BindSetup<GDPRManager>();
    }
}
