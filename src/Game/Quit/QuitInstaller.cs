namespace Game.Quit;

static class QuitInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<QuitManager>().Eager();
}
