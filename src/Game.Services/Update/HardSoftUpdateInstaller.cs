namespace Game.Services.Update;

static class HardSoftUpdateInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind(project.Get<Content>().LoadConfig<HardSoftUpdateSettings>(), typeof(HardSoftUpdateSettings));
        project.Bind<HardSoftUpdateManager>().Eager();
    }
}
