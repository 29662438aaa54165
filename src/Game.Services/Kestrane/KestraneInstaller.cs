namespace Game.Services.Kestrane;

static class KestraneInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindSetup<KestraneManager>();
        foreach (var launcher in ReflectionUtils.GetAllTypesOf<IKestraneLauncher>().Where(type => !type.IsAbstract))
            project.Bind(launcher).Eager();
        project.Bind<LinkedCampaigns>();
        project.Bind(typeof(KestraneDeeplinkExecutor), typeof(IManifestModifier));
        if (Constants.Admin)
            project.Bind<KestraneCheatProvider>();
    }
}
