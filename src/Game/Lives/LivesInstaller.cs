namespace Game.Lives;

static class LivesInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindItemConfig(project.Get<Content>().LoadConfig<LivesConfig>());
        project.Bind<LivesProvider>();
        project.Bind<LivesManager>().Eager();
        project.Bind<LivesRestoreManager>();
    }
}
