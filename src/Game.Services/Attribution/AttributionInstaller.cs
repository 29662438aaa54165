namespace Game.Services.Attribution;

/// <summary>Installs attribution and outside analytics. Both stay idle until a client is bound for them.</summary>
static class AttributionInstaller
{
    public static void Install(DependencyContainer project)
    {
        var content = project.Get<Content>();
        project.Bind(content.LoadConfig<AdjustSettings>());
        project.Bind(content.LoadConfig<FirebaseSettings>());
        project.Bind<AttributionWaiter>();
        project.BindSetup<AdjustManager>();
        project.BindSetup<FirebaseManager>();
    }
}
